#pragma once
#include "engine/render/Figure.h"

namespace engine {

/// The place in the world of one node of a posed model that stands at `place`. It computes only the nodes between the
/// root and this one. So an entity can follow a hand of a model that is out of view and not fully posed.
Mat4 PlaceOfNode(const Recipe& recipe, const ModelPose& pose, const Mat4& place, int node);

}  // namespace engine
