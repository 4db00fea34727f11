/*
 * Corrects the arms of a model after its clips have posed it. Enabled components stand in one
 * shared list, and the stage hook walks it, left arm before right. For each arm the earlier
 * override is cleared, the clips' pose is read as matrices, and one rigid movement about the
 * shoulder is worked out for arm and hand. Clearing must come before reading, otherwise the last
 * result would be the input of the next.
 */
#include "engine/animation/ArmReach.h"

#include <glm/gtx/quaternion.hpp>

#include "engine/render/ModelRenderer.h"
#include "engine/scene/Frame.h"

namespace engine {

REGISTER(ArmReach)

static std::vector<ArmReach*> reachingArms;

void ArmReach::OnEnabled() { reachingArms.push_back(this); }
void ArmReach::OnDisabled() { std::erase(reachingArms, this); }

void ArmReach::ReachAll() {
    for (ArmReach* arms : reachingArms) arms->Reach();
}
// Runs after the animators, and before entities are moved along with the hands.
STAGE_HOOK(Stage::Animators, ArmReach::ReachAll, 50)

void ArmReach::Reach() {
    const Ref<ModelRenderer> model = GetInChildren<ModelRenderer>(true);
    if (!model) return;
    Reach(*model, left);
    Reach(*model, right);
}

void ArmReach::Reach(ModelRenderer& model, Arm& reach) const {
    const bool grips = reach.positionWeight > 0 || reach.rotationWeight > 0;
    const bool works = reach.target && (grips || reach.shift != Vec3(0));
    // An arm that has just stopped reaching gets past this line once more, so that the places it
    // had set are cleared.
    if (!works && !reach.isReaching) return;
    reach.isReaching = works;
    const int arm = model.FindNode(reach.arm), hand = model.FindNode(reach.hand);
    if (arm < 0 || hand < 0) return;
    model.Pose().nodes[size_t(arm)].place.reset();
    model.Pose().nodes[size_t(hand)].place.reset();
    if (!works) return;  // the clips place the hand again
    const Mat4 armNow = model.NodeMatrix(arm), handNow = model.NodeMatrix(hand);
    const int above = model.Figure().Source().nodes[size_t(arm)].parent;
    const Mat4 parent = above < 0 ? model.Figure().place : model.NodeMatrix(above);

    const Vec3 shoulder(armNow[3]), wrist(handNow[3]);
    const Vec3 wanted = Blend(wrist, reach.target->Position(), reach.positionWeight);
    // Turn the arm so that the wrist points to its wanted place, then move the arm by the distance that is left.
    const Vec3 from = Normalized(wrist - shoulder), to = Normalized(wanted - shoulder);
    Quat turn = from == Vec3(0) || to == Vec3(0) ? NO_TURN : glm::rotation(from, to);
    if (grips && reach.elbow && reach.elbowWeight > 0 && to != Vec3(0)) {
        const Vec3 down = turn * (TurnOf(armNow) * -UP), hint = reach.elbow->Position() - shoulder;
        // Both directions are flattened onto the plane across the line to the target, so the roll
        // about that line does not move the wrist off it. At 60 degrees between them and a weight
        // of 0.5, the arm rolls by 30.
        const Vec3 flatDown = Normalized(down - to * glm::dot(down, to));
        const Vec3 flatHint = Normalized(hint - to * glm::dot(hint, to));
        if (flatDown != Vec3(0) && flatHint != Vec3(0))
            turn = FromAxis(to, SignedDegrees(flatDown, flatHint, to) * reach.elbowWeight) * turn;
    }
    // Turning keeps the arm's length: with the wrist 0.5 from the shoulder and the wanted place
    // 0.7 away, 0.2 is left to carry.
    const Vec3 carry = wanted - (shoulder + turn * (wrist - shoulder)) + GetEntity().DirectionToWorld(reach.shift);
    const auto turned = [&](const Mat4& matrix) {
        const Mat4 rotation = glm::mat4_cast(turn);
        Mat4 result = rotation * Mat4(matrix[0], matrix[1], matrix[2], Vec4(0, 0, 0, 1));
        result[3] = Vec4(shoulder + turn * (Vec3(matrix[3]) - shoulder) + carry, 1);
        return result;
    };
    const Mat4 newArm = turned(armNow);
    Mat4 newHand = turned(handNow);
    const Quat handTurn = TurnOf(newHand);
    const Quat wantedTurn = BlendTurn(handTurn, reach.target->Rotation(), reach.rotationWeight);
    const Mat4 spin = glm::mat4_cast(wantedTurn * glm::conjugate(handTurn));
    // The position is taken out during the spin, so the hand twists about its wrist.
    const Vec4 place = newHand[3];
    newHand[3] = Vec4(0, 0, 0, 1);
    newHand = spin * newHand;
    newHand[3] = place;
    model.Pose().nodes[size_t(arm)].place = glm::inverse(parent) * newArm;
    // Relative to the moved arm; with the old matrix the turn would count twice.
    model.Pose().nodes[size_t(hand)].place = glm::inverse(newArm) * newHand;
}

}  // namespace engine
