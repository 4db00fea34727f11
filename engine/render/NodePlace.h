#pragma once
#include "engine/render/Figure.h"

namespace engine {

/// Where one node of a posed model stands when the model stands at `place`. Works out only the nodes from the root to
/// this one: for those who follow a hand, while the model as a whole waits until it is drawn.
Mat4 PlaceOfNode(const Recipe& recipe, const ModelPose& pose, const Mat4& place, int node);

}  // namespace engine
