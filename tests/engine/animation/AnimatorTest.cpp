/*
 * Drives an Animator on entities that PlayWorld builds from JSON text, either by calling Advance
 * with chosen times or by running whole frames, and then checks the events, states, node positions
 * and component fields that come out. MakePawsGraph stores a graph under the name that PAWS refers
 * to, so the tests that use its states call it before they build the world. Clip events reach a
 * listening component, which writes them into one shared string that a test clears before it
 * counts. The later tests check how ArmReach bends an arm and how the curve of a track runs
 * between its keys.
 */
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/animation/ArmReach.h"
#include "engine/render/ModelRenderer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "tests/PlayWorld.h"

namespace {

// Outlives the single tests, so whoever compares it has to clear it first. Each name is followed
// by a space, which the expected texts repeat.
std::string clipDiary;

struct ClipEar final : Component {
    void OnAnimationEvent(std::string name) { clipDiary += name + " "; }
    METHODS(OnAnimationEvent)
};
REGISTER(ClipEar)

const char* const PAWS = R"({"entities": [{"name": "Paws", "components": [
  {"type": "ModelRenderer", "model": "hands"}, {"type": "Animator", "graph": "TestPaws"}, {"type": "ClipEar"}]}]})";

/// A graph like that of the player's paws: an idle state, and above it a layer with a slot for clips.
void MakePawsGraph() {
    const Ref<AnimatorGraph> graph = Assets::Make<AnimatorGraph>("TestPaws");
    graph->parameters = {{"Angry", AnimatorParameterKind::Trigger, 0}};
    AnimatorGraph::State idle, walk, slot;
    idle.name = "Idle", idle.clip = AnimationClip::Find("hands/idle");
    walk.name = "Walk", walk.clip = AnimationClip::Find("hands/error");
    // State and slot share one name, so the tests use the same word to fill the slot with SetSlot
    // and to start the state with Play.
    slot.name = slot.slot = "RightHandClip";
    AnimatorGraph::Transition there, back;
    there.from = "Idle", there.to = "Walk", there.when = {{"Angry"}}, there.fade = 0.1f;
    // Has no condition: it is taken once Walk has run through its clip, 1 being the whole length.
    // The trigger is needed only for the way there.
    back.from = "Walk", back.to = "Idle", back.after = 1;
    // The upper layer starts with weight 0, so its clips do not show until a test raises the
    // weight.
    graph->layers = {{"Base", 1, {idle, walk}, {there, back}}, {"Right", 0, {slot}, {}}};
}

}  // namespace

TEST(Animator, EventsComeOnceInOrderAlsoInLongFramesAndUnseen) {
    MakePawsGraph();
    PlayWorld world(PAWS);
    const Ref<Animator> paws = world.Find<Animator>("Paws");
    clipDiary.clear();
    paws->SetSlot("RightHandClip", AnimationClip::Find("hands/scoop"));
    paws->Play("RightHandClip", 1);
    EXPECT_EQ(paws->LayerWeight(1), 0) << "nobody sees it, and its events still come";
    paws->Advance(1.2f);
    EXPECT_EQ(clipDiary, "TakePoop TakeBag ");
    // One step far beyond the end has to deliver the three events that are left, in order. The
    // step after it finds the clip at its end and must not repeat them.
    paws->Advance(10);
    paws->Advance(1);
    EXPECT_EQ(clipDiary, "TakePoop TakeBag RemovePoop RemoveBag Done ");
    EXPECT_TRUE(paws->IsAtEnd(1));
}

TEST(Animator, EventsComeOnceAlsoBackwards) {
    PlayWorld world(PAWS);
    const Ref<Animator> paws = world.Find<Animator>("Paws");
    const Ref<AnimationClip> clip = Assets::Make<AnimationClip>("Rattle");
    clip->events = {{0, "start"}, {0.5f, "middle"}, {1, "end"}};
    for (const bool loops : {false, true}) {
        SCOPED_TRACE(loops ? "looping" : "once");
        clip->loop = loops;
        clipDiary.clear();
        // Played backwards, the clip begins at its last moment, which must not already count as
        // having ended.
        paws->PlayClip(clip, 0, 0, -1);
        EXPECT_FALSE(paws->IsAtEnd());
        // From 1 the steps lead to 0.5 and to 0, giving "end middle" and then "start". The third
        // step adds nothing to a clip that plays once, while a looping one starts again from 1 and
        // gives "end middle" a second time. An event on the border of two steps must belong to
        // just one of them.
        for (int i = 0; i < 3; ++i) paws->Advance(0.5f);  // steps that end exactly on events
        EXPECT_EQ(paws->IsAtEnd(), !loops);
        EXPECT_EQ(clipDiary, loops ? "end middle start end middle " : "end middle start ");
    }
}

TEST(Animator, TransitionsFollowTriggersAndTheEndOfClips) {
    MakePawsGraph();
    PlayWorld world(PAWS);
    const Ref<Animator> paws = world.Find<Animator>("Paws");
    std::string states;
    paws->onStateEnter.Add(Callback<const AnimatorStateInfo&>(
        paws.Get(), [&](const AnimatorStateInfo& info) { states += std::string(info.name) + " "; }));
    paws->SetTrigger("Angry");
    // Two frames are enough to take the transition but end within its fade of 0.1 seconds, so it
    // still counts as running.
    world.Frames(2);
    EXPECT_TRUE(paws->IsIn("Walk"));
    EXPECT_TRUE(paws->IsInTransition());
    EXPECT_TRUE(world.RunUntil(2, [&] { return paws->IsIn("Idle"); }));
    // Another second in Idle: a trigger that was still set would lead to Walk again and lengthen
    // the list.
    world.Run(1);
    EXPECT_EQ(states, "Walk Idle ") << "the trigger was used up";
}

TEST(Animator, AStateOfNegativeSpeedRunsFromItsEndAndIsLeftAtItsStart) {
    MakePawsGraph();
    const Ref<AnimatorGraph> graph = Assets::Load<AnimatorGraph>("TestPaws");
    // Changes Walk in the stored graph before the world is built from it. MakePawsGraph assigns
    // the layers anew, so the change does not reach later tests that call it.
    graph->layers[0].states[1].speed = -1;
    PlayWorld world(PAWS);
    const Ref<Animator> paws = world.Find<Animator>("Paws");
    paws->SetTrigger("Angry");
    // A tiny step uses the trigger and enters Walk, with hardly any of the clip played.
    paws->Advance(0.01f);
    ASSERT_TRUE(paws->IsIn("Walk"));
    const float length = paws->State().length;
    paws->Advance(length / 2);
    EXPECT_TRUE(paws->IsIn("Walk"));
    // The position is a share of the clip, not seconds, so half the length gives 0.5.
    EXPECT_NEAR(paws->State().position, 0.5f, 0.05f);
    // The second half brings the position down to 0, which is where a state running backwards is
    // through. The small step after it makes sure that the border is passed despite rounding.
    paws->Advance(length / 2);
    paws->Advance(0.01f);
    EXPECT_TRUE(paws->IsIn("Idle"));
}

TEST(Animator, WhoeverHearsOfAnEndMayPlaySomethingElse) {
    MakePawsGraph();
    PlayWorld world(PAWS);
    const Ref<Animator> paws = world.Find<Animator>("Paws");
    std::string entered;
    paws->onStateEnter.Add(Callback<const AnimatorStateInfo&>(
        paws.Get(), [&](const AnimatorStateInfo& info) { entered += std::string(info.name) + " "; }));
    paws->onStateExit.Add(Callback<const AnimatorStateInfo&>(paws.Get(), [&](const AnimatorStateInfo& info) {
        // Runs in the middle of Play("Walk"), while Idle is being left. The inner call wins: the
        // outer one must not go on to enter Walk, so the list of entered states holds Idle alone.
        if (info.name == "Idle") paws->Play("Idle");
    }));
    paws->Play("Walk");
    EXPECT_TRUE(paws->IsIn("Idle"));
    EXPECT_EQ(entered, "Idle ");
}

TEST(Animator, PosesAreLaidOverEachOtherAndReturnToRest) {
    MakePawsGraph();
    PlayWorld world(PAWS);
    const Ref<Animator> paws = world.Find<Animator>("Paws");
    const Ref<ModelRenderer> model = world.Find<ModelRenderer>("Paws");
    // The idle pose has to be applied once before the positions are taken to compare with.
    world.Frames(1);
    const Vec3 left = model->NodePosition("HandL"), right = model->NodePosition("HandR");
    paws->SetSlot("RightHandClip", AnimationClip::Find("hands/take"));
    paws->Play("RightHandClip", 1);
    paws->SetLayerWeight(1, 1);
    paws->Advance(0.25f);
    EXPECT_GT(glm::distance(model->NodePosition("HandR"), right), 0.05f) << "the right paw reaches out";
    // The left paw may move a little, because the idle clip goes on below the layer.
    EXPECT_LT(glm::distance(model->NodePosition("HandL"), left), 0.03f);
    paws->SetLayerWeight(1, 0);
    paws->Advance(0.01f);
    EXPECT_LT(glm::distance(model->NodePosition("HandR"), right), 0.03f);
}

TEST(Animator, AClipFadesOutWhenItsSlotPlaysAnother) {
    MakePawsGraph();
    PlayWorld world(PAWS);
    const Ref<Animator> paws = world.Find<Animator>("Paws");
    const Ref<ModelRenderer> model = world.Find<ModelRenderer>("Paws");
    const auto start = [&](const char* clip) {
        // Play comes before SetSlot, so the clip that fades out must be kept apart from the slot,
        // which receives the new clip right afterwards. Only 0.001 of the 0.1 seconds of fading
        // pass, about one percent, so the returned position is still almost that of the old pose.
        paws->Play("RightHandClip", 1, 0, 0.1f);
        paws->SetSlot("RightHandClip", AnimationClip::Find(clip));
        paws->Advance(0.001f);
        return model->NodePosition("HandR");
    };
    paws->SetLayerWeight(1, 1);
    start("hands/take");
    paws->Advance(0.25f);
    const Vec3 reached = model->NodePosition("HandR");
    EXPECT_LT(glm::distance(start("hands/apply"), reached), 0.01f);
    paws->Advance(0.3f);
    // With weight 0 the hand goes back to the idle pose while "hands/apply" is still the layer's
    // last clip. The next start must fade from this visible pose and not from the hidden clip.
    paws->SetLayerWeight(1, 0);
    paws->Advance(0.1f);
    const Vec3 rest = model->NodePosition("HandR");
    paws->SetLayerWeight(1, 1);
    EXPECT_LT(glm::distance(start("hands/take"), rest), 0.01f) << "what nobody saw any more does not come back";
}

TEST(Animator, ALoopingWalkMovesEvenlyAcrossItsEnd) {
    PlayWorld world(R"({"entities": [{"name": "Cat", "rotation": [0, 90, 0],
        "components": [{"type": "ModelRenderer", "model": "cat"}, {"type": "Animator", "clip": "cat/walk"}]}]})");
    const Ref<Animator> cat = world.Find<Animator>("Cat");
    Vec3 way(0);
    // Adds up the steps in world space. The cat is turned by 90 degrees about y, so its forward
    // steps count along x; a jump back where the clip starts over would make the sum too short.
    cat->onRootMotion.Add(
        Callback<const RootMotion&>(cat.Get(), [&](const RootMotion& motion) { way += motion.delta; }));
    world.Run(2);
    EXPECT_NEAR(way.x, 0.6f * 2, 0.03f) << "forward is where it looks";
    EXPECT_NEAR(way.z, 0, 1e-3f);
}

TEST(Animator, ClipsMoveDescribedFieldsOfEveryKind) {
    PlayWorld world(R"({"entities": [{"name": "Sign", "components": [{"type": "Element"}, {"type": "Animator"},
        {"type": "Label", "align": "Left"}, {"type": "Group"}]}]})");
    const Ref<AnimationClip> clip = Assets::Make<AnimationClip>("FieldClip");
    // A track names a component and its field, and a key is a time with a value. The numbers are
    // turned into the type of the field: 1 becomes true, and 2 becomes TextAlign::Right. A single
    // key holds for the whole clip.
    clip->Read(ParseJson(R"({"length": 1, "tracks": [
        {"field": "Label.size", "keys": [[0, 10], [1, 30]]}, {"field": "Label.isOneLine", "keys": [[0, 1]]},
        {"field": "Label.align", "keys": [[0, 2]]}, {"field": "Group.columns", "keys": [[0, 3]]}]})"));
    const Ref<Animator> animator = world.Find<Animator>("Sign");
    animator->PlayClip(clip, 0);
    animator->Advance(0.5f);
    const Ref<Label> label = world.Find<Label>("Sign");
    // Halfway between the keys 10 and 30.
    EXPECT_NEAR(label->size, 20, 0.1f);
    EXPECT_TRUE(label->isOneLine);
    EXPECT_EQ(label->align, TextAlign::Right);
    EXPECT_EQ(world.Find<Group>("Sign")->columns, 3);
}

TEST(ArmReach, BringsHandsToTheirTargetsByWeight) {
    PlayWorld world(R"({"entities": [{"name": "Paws", "rotation": [10, 40, 0],
        "components": [{"type": "ModelRenderer", "model": "hands"},
        {"type": "ArmReach", "right": {"arm": "ArmR", "hand": "HandR", "target": "Cup"}}],
         "children": [{"name": "Held", "components": [{"type": "ModelNode", "node": "HandR"}]}]},
        {"name": "Cup", "position": [0.4, -0.1, 0.5], "rotation": [0, 90, 30]}]})");
    const Ref<ModelRenderer> model = world.Find<ModelRenderer>("Paws");
    const Ref<ArmReach> reach = world.Find<ArmReach>("Paws");
    const Ref<Entity> cup = world.Find("Cup");
    // Taken before any weight is set, so these are the positions of the untouched pose.
    const Vec3 rest = model->NodePosition("HandR"), left = model->NodePosition("HandL"), wanted = cup->Position();
    const auto handTurn = [&] { return Quat(glm::quat_cast(glm::mat3(model->NodeMatrix(model->FindNode("HandR"))))); };
    struct Row {
        float position, rotation;
        Vec3 hand;
    };
    // Half the weight means the middle between rest and target. The last row goes back to zero and
    // shows that nothing of the earlier rows remains.
    for (const Row& row : {Row{1, 1, wanted}, Row{0.5f, 0, (rest + wanted) / 2.0f}, Row{0, 0, rest}}) {
        SCOPED_TRACE(row.position);
        reach->right.positionWeight = row.position, reach->right.rotationWeight = row.rotation;
        world.Frames(1);
        EXPECT_LT(glm::distance(world.Find("Held")->Position(), row.hand), 1e-4f) << "what it holds goes along at once";
        // If the reach started from the hand as the last frame left it, a weight of 0.5 would now
        // bring it three quarters of the way.
        world.Frames(1);  // the second frame continues from the first
        EXPECT_LT(glm::distance(model->NodePosition("HandR"), row.hand), 1e-4f);
        EXPECT_EQ(DegreesBetween(handTurn(), cup->Rotation()) < 0.1f, row.rotation == 1);
        EXPECT_EQ(model->NodePosition("HandL"), left);
    }
}

TEST(ArmReach, TheElbowTurnsTowardsItsHint) {
    PlayWorld world(R"({"entities": [{"name": "Paws", "components": [{"type": "ModelRenderer", "model": "hands"},
        {"type": "ArmReach", "right": {"arm": "ArmR", "hand": "HandR", "target": "Cup", "elbow": "Elbow", "positionWeight": 1, "elbowWeight": 1}}]},
        {"name": "Cup", "position": [0.1, -0.2, 0.6]}, {"name": "Elbow", "position": [2, -0.4, 0.4]}]})");
    const Ref<ModelRenderer> model = world.Find<ModelRenderer>("Paws");
    world.Frames(1);
    const Mat4 arm = model->NodeMatrix(model->FindNode("ArmR"));
    const Vec3 shoulder(arm[3]), along = Normalized(model->NodePosition("HandR") - shoulder);
    // Takes away the part of v along the line from shoulder to hand. What is left shows only the
    // turn about that line, the one freedom the elbow has while the hand stays on its target.
    const auto across = [&](Vec3 v) { return Normalized(v - along * glm::dot(v, along)); };
    EXPECT_GT(glm::dot(across(-Vec3(arm[1])), across(world.Find("Elbow")->Position() - shoulder)), 0.99f)
        << "its underside looks there";
    EXPECT_LT(glm::distance(model->NodePosition("HandR"), world.Find("Cup")->Position()), 1e-4f);

    const Ref<ArmReach> reach = world.Find<ArmReach>("Paws");
    reach->right.positionWeight = 0;
    world.Frames(2);
    const Mat4 rest = model->NodeMatrix(model->FindNode("ArmR"));
    // The entity itself is not turned, so the shift can be added to the world position as it is.
    reach->right.shift = Vec3(0.1f, 0, 0);
    world.Frames(1);
    const Mat4 carried = model->NodeMatrix(model->FindNode("ArmR"));
    EXPECT_LT(DegreesBetween(TurnOf(rest), TurnOf(carried)), 0.1f) << "an arm that is only carried on keeps its turn";
    EXPECT_LT(glm::distance(Vec3(carried[3]), Vec3(rest[3]) + reach->right.shift), 1e-4f);
}

TEST(AnimationClip, CurvesNeverSwingBeyondTheirKeys) {
    AnimationTrack track;
    // A steep rise, a long level stretch and a steep fall: slopes averaged from neighbouring keys
    // would carry the curve above 1 around the level part.
    for (const auto& [time, value] : {std::pair{0.0f, 0.0f}, {0.1f, 1.0f}, {1.0f, 1.0f}, {1.2f, 0.0f}}) {
        track.keys.emplace_back();
        track.keys.back().time = time;
        track.keys.back().value = Vec4(value);
    }
    // Needs the finished list of keys, and has to come before the curve is read.
    track.FindSlopes(1.2f, false);
    // Also samples before the first key and after the last one.
    for (float time = -0.5f; time < 2; time += 0.01f) {
        EXPECT_GE(track.At(time, 1.2f, false).x, -1e-5f) << time;
        EXPECT_LE(track.At(time, 1.2f, false).x, 1 + 1e-5f) << time;
    }
}
