#pragma once
#include "engine/render/Figure.h"

namespace engine {

/// Where one node of a posed model stands when the model stands at `place`. Computes only the nodes from the root to
/// this one. So an entity can follow a hand although the whole model is only posed when it is drawn.
Mat4 PlaceOfNode(const Recipe& recipe, const ModelPose& pose, const Mat4& place, int node);

}  // namespace engine
