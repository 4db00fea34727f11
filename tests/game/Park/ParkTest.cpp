/*
 * Plays through small park scenes built from JSON, from the player's input to what is then seen,
 * spent or reached. Worlds are driven through sticks, buttons, the pointer queue or direct calls
 * on components, and usually need some frames before the outcome can be checked. Input and the
 * managers are reached through static calls, so tests put sticks and buttons back once they have
 * used them. The checks on wedge angles and on nicknames and likes need no world.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/input/PointerQueue.h"
#include "game/Effects/FlyingCoins.h"
#include "game/Park/AnimatorControllerTP.h"
#include "game/Park/Competitions/Race.h"
#include "game/Park/Crowd/RavidoduzsNPCManager.h"
#include "game/Park/EmojiWheelMenu.h"
#include "game/Park/LikesManager.h"
#include "game/Park/Rides/SocialActivity.h"
#include "game/Park/Treasures/DigAbility.h"
#include "game/Park/Visitors/DisplayNPCName.h"
#include "game/Player/FirstPersonController.h"
#include "game/Player/MobileFPCInput.h"
#include "game/Views/Menu.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"

TEST(EmojiWheel, FindsTheWedgeUnderTheFinger) {
    // Nine wedges share the circle, 40 degrees each, so a wedge reaches 20 degrees to either side
    // of its middle. The offsets of 19 probe one degree inside both edges. For i = 0 and -19 the
    // angle is negative and must still give wedge 0 rather than wedge 8.
    for (int i = 0; i < 9; ++i)
        for (const float aside : {-19.0f, 0.0f, 19.0f}) {
            const float degrees = 40.0f * float(i) + aside;  // clockwise from the top
            // Sine for x and cosine for y make 0 degrees point up and let angles grow clockwise:
            // 90 degrees gives (1, 0).
            const Vec2 direction{std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees))};
            EXPECT_EQ(EmojiWheelMenu::IndexAt(direction, 9, 250, 0), i) << aside << " degrees from its middle";
        }
}

TEST(EmojiWheel, ForgetsAFingerThatLayThereWhenAnotherWindowCame) {
    GameWorld world(R"({"entities": [{"name": "Views", "components": [{"type": "Canvas"}],
        "children": [{"template": "ui/EmojiWheelMenu", "active": false,
        "components": [{"type": "Element", "size": [1280, 720]}, {"type": "EmojiWheelMenu", "segmentShift": 0, "angleShift": 250}]}]}]})");
    // The save is filled before Initialize is called, so that the wheel can find one opened emoji,
    // the one with index 0.
    SaveHolder::SaveService()->SetInt("NumOpenedEmojies", 1);
    SaveHolder::SaveService()->SetInt("OpenedEmojiInd0", 0);
    const Ref<EmojiWheelMenu> wheel = world.Find<EmojiWheelMenu>("EmojiWheelMenu");
    wheel->Initialize();
    wheel->EntityRef()->SetActive(true);
    world.Frames(2);
    const Ref<Image> wedge = world.Find<EmojiWheelSegment>("wave")->segment;
    const Color atRest = wedge->color;
    PointerEvent finger;
    const Ref<Element> panel = world.Find<Element>("panel");
    // A point 120 straight above the middle of the panel lies at 0 degrees, in the middle of the
    // first wedge.
    finger.position = panel->ToScreen(panel->Size() / 2.0f + Vec2(0, 120));
    wheel->OnPointerDown(finger);
    EXPECT_FALSE(wedge->color == atRest);
    // No pointer-up is sent. Switching the wheel off must by itself give the wedge its resting
    // colour back, or it would still be lit when the wheel opens again.
    wheel->EntityRef()->SetActive(false);
    EXPECT_TRUE(wedge->color == atRest);
}

TEST(Hopping, RisesHigherFromHopToHop) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [9, 2, 9]}]},
        {"template": "park/ParkPlayer", "name": "Player"}]})");
    // The floor's top is at y = 0, so once the player stands on it, its y is the height of a hop.
    world.Run(0.5);
    const Ref<ThirdPersonController> player = world.Find<ThirdPersonController>("Player");
    // With the input component off, the jump flag is set by the test alone.
    world.Find<MobileFPCInput>("Player")->SetEnabled(false);
    const auto hop = [&] {
        player->jump = true;
        float highest = 0;
        // The player still stands on the ground when jump is set. Without these two frames
        // RunUntil could find it grounded at once and return before the hop began.
        world.Frames(2);
        world.RunUntil(3, [&] {
            // The peak is gathered inside the condition, because by the time RunUntil returns the
            // player is down again.
            highest = std::max(highest, player->GetEntity().Position().y);
            return player->IsGrounded();
        });
        return highest;
    };
    // Each hop returns on landing and the next starts right away, which is what lets the heights
    // climb from 1.6 to 2.3 and 3.6. A pause of 0.5 between two of these lines would break the
    // series, as the last check shows.
    EXPECT_NEAR(hop(), 1.6f, 0.1f);
    EXPECT_NEAR(hop(), 2.3f, 0.15f);
    EXPECT_NEAR(hop(), 3.6f, 0.2f);
    world.Run(0.5);
    EXPECT_NEAR(hop(), 1.6f, 0.1f) << "whoever rests begins anew";
}

TEST(Digging, IsNotForWhoeverIsHeldElsewhere) {
    GameWorld world(R"({"entities": [{"template": "park/ParkPlayer", "name": "Player"},
        {"template": "park/Treasure", "name": "Mound"}]})");
    const Ref<DigAbility> digging = world.Find<DigAbility>("Player");
    const Ref<Treasure> mound = world.Find<Treasure>("Mound");
    EXPECT_TRUE(digging->CanUse(mound));
    // The forbidder is registered under an object, and the same object has to be passed to take it
    // off again.
    digging->moveAction->AddForbidder(digging.Get());  // as a ride does while the player sits in it
    EXPECT_FALSE(digging->CanUse(mound)) << "it would be torn out of its seat";
    digging->moveAction->RemoveForbidder(digging.Get());
}

TEST(Rides, TheCameraStaysWhereTheRideDoesNotHideThePlayer) {
    GameWorld world(R"({"entities": [
        {"name": "UI", "components": [{"type": "UIManager"}]},
        {"template": "park/ParkPlayer", "name": "Player"},
        {"template": "park/ParkCamera", "name": "Eye", "components": [{"type": "CameraControllerTP", "target": "Player"}]},
        {"name": "Seat", "position": [20, 0, 0], "rotation": [0, 90, 0], "components": [{"type": "SocialActivityPlace"}]},
        {"name": "Swing", "components": [{"type": "SwingSocialActivity", "places": ["Seat"], "cameraController": "Eye"}]}]})");
    world.Frames(1);
    world.Find<Hearthlings::SocialActivity::SocialActivity>("Swing")->Activate(world.Find<Ravidoduz>("Player"));
    world.Run(0.5);
    // The seat is turned by 90 degrees and faces towards greater x, so behind it means 20 - 4.9 =
    // 15.1. The swing itself stays at the origin, which shows that the camera goes by the seat.
    EXPECT_NEAR(world.Find("Eye")->Position().x, 20 - 4.9f, 0.1f) << "behind the seat";
}

TEST(ParkCamera, StaysWhereThePlayerTurnedItUnlessItsSceneLetsItSwingBack) {
    for (const bool swingsBack : {false, true}) {
        GameWorld world(R"({"entities": [
            {"template": "park/ParkPlayer", "name": "Player"},
            {"template": "park/ParkCamera", "name": "Eye", "components": [{"type": "CameraControllerTP", "target": "Player"}]}]})");
        const Ref<Entity> eye = world.Find("Eye");
        // The other pass leaves autoReturnLook untouched, so it also pins down that the camera
        // does not swing back by default.
        if (swingsBack) eye->Get<CameraControllerTP>()->autoReturnLook = true;
        // The view direction is flattened onto the ground first, so only the turn to the side
        // counts and the camera's downward tilt does not. The angle has no sign.
        const auto degreesRound = [&] { return DegreesBetween(LookRotation(AlongGround(eye->Forward())), NO_TURN); };
        Input::SetStick("Look", {1, 0}, InputSource::Pad);
        world.Run(1);
        Input::SetStick("Look", {0, 0}, InputSource::Pad);
        world.Run(1.5f);
        // At 1.5 after the stick is let go, both cameras must still be where the player turned
        // them, so a swing back may not set in at once.
        EXPECT_GT(degreesRound(), 30);
        world.Run(2.5f);
        // After 4 without input, the camera must be back within 5 degrees if it swings back, and
        // must not be if it stays. Comparing the two booleans checks both cases in one line.
        EXPECT_EQ(degreesRound() < 5, swingsBack);
    }
}

TEST(ParkCamera, AMouseTurnsTheViewAtOnce) {
    GameWorld world(R"({"entities": [
        {"name": "Player"}, {"template": "park/ParkCamera", "name": "Eye", "components": [{"type": "CameraControllerTP", "target": "Player"}]}]})");
    const Ref<Entity> eye = world.Find("Eye");
    world.Run(0.5);
    const Quat before = eye->Rotation();
    // Capture comes before the stick is set, so that the value of Look is taken as mouse movement
    // and not as a stick held to one side.
    Input::CaptureMouse(true);
    Input::SetStick("Look", {5, 0}, InputSource::Pad);
    world.Frames(1);
    // The movement is given for a single frame. Left standing, it would count again in the next
    // one and double the turn.
    Input::SetStick("Look", {0, 0}, InputSource::Pad);
    world.Frames(1);
    Input::CaptureMouse(false);
    // The expected angle has no time in it: 5 units of movement times lookSpeed, however long the
    // frame took. A default FirstPersonController is made just to read its lookSpeed, which ties
    // the park's camera to the same speed.
    EXPECT_NEAR(DegreesBetween(eye->Rotation(), before), 5 * FirstPersonController().lookSpeed, 0.5f)
        << "as in the house";
}

TEST(Likes, GoToWhoeverThePlayerActsOn) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}, {"type": "NavigationGround"}]},
        {"name": "Far", "position": [50, 0, 0], "components": [{"type": "PointOfInterest"}]},
        {"name": "UI", "components": [{"type": "UIManager", "m_Root": "Views", "buttons": [{"buttonName": "Like", "button": "Like"}, {"buttonName": "LikeInactive", "button": "None"}]}]},
        {"name": "Views"}, {"name": "Like", "active": false}, {"name": "None"},
        {"name": "Act", "components": [{"type": "InteractionIcon"}]},
        {"name": "Watch", "components": [{"type": "LikesInfo"}, {"type": "SceneObject", "obj": ".@LikesInfo"}]},
        {"name": "Likes", "components": [{"type": "LikesManager", "player": "Player", "likesRecoveryTimeSec": "LikesRecoverySeconds", "maxLikes": "MaxLikes",
            "likesSpend": "LikesSpend", "progressPoints": ["ParkLevel0", "ParkLevel1"]}]},
        {"template": "park/ParkPlayer", "name": "Player", "components": [{"type": "InteractionCommunicator", "finder": "Eye@InteractableFinder"}]},
        {"template": "park/ParkCamera", "name": "Eye", "components": [{"type": "CameraControllerTP", "target": "Player", "_lookTarget": "Player/LookTarget"}, {"type": "InteractableFinder", "root": "Player"}]},
        {"template": "park/Visitor", "name": "Ann", "position": [0, 0, 1.5]}]})");
    world.Initialize(*CurrencyManager::Instance());
    // Three likes are added so that there is one to spend, and the balance is read only
    // afterwards.
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Likes, 3);
    const float before = CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Likes);
    const Ref<RavidoduzNPC> ann = world.Find<RavidoduzNPC>("Ann");
    const Ref<InteractionCommunicator> communicator = world.Find<InteractionCommunicator>("Player");
    // The rest makes sense only with Ann as the target, so the test stops here if she is not found
    // in time.
    ASSERT_TRUE(world.RunUntil(2, [&] {
        const Ref<IInteractable> seen = communicator->ActiveInterface;
        // What the communicator holds is an IInteractable, so it is cast before the pointers are
        // compared. With no target the cast gives null, which is not Ann, and the wait goes on.
        return dynamic_cast<RavidoduzNPC*>(seen.Get()) == ann.Get();
    }));
    // The button is held for one frame and then let go, and one press must cost exactly one like.
    Input::Press("Act");
    world.Frames(1);
    Input::Release("Act");
    world.Frames(2);
    EXPECT_EQ(CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Likes), before - 1);
    // The transparency is set by hand, as this world has no ClearView. Half transparent is already
    // enough for her to be dropped as a target.
    ann->Get<ModelRenderer>()->SetFloat("_Transparency", 0.5f);
    world.Frames(2);
    EXPECT_FALSE(communicator->ActiveInterface) << "whoever is looked through can neither light up nor bear a name";
}

TEST(Likes, GoToSomebodyWhoseNameCanBeRead) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}]},
        {"name": "Watch", "components": [{"type": "LikesInfo"}, {"type": "SceneObject", "obj": ".@LikesInfo"}]},
        {"name": "UI", "components": [{"type": "UIManager"}, {"type": "Canvas"}], "children": [
            {"name": "Name", "active": false, "components": [{"type": "Element"}, {"type": "Label"}]},
            {"name": "Info", "components": [{"type": "InteractableInfo", "lblInfo": "Name@Label", "panel": "Name"}]}]},
        {"template": "park/ParkPlayer", "name": "Player", "components": [{"type": "InteractionCommunicator", "finder": "Eye@InteractableFinder"}]},
        {"template": "park/ParkCamera", "name": "Eye", "components": [{"type": "CameraView", "follows": "Player"},
            {"type": "CameraControllerTP", "target": "Player", "_lookTarget": "Player/LookTarget"}, {"type": "InteractableFinder", "root": "Player"}]},
        {"template": "park/Visitor", "name": "Bartholomew", "components": [{"type": "BehaviourMachine", "enabled": false}]}]})");
    // The visitor's BehaviourMachine is disabled in the scene, so it stays where the loop puts it.
    const Ref<Entity> visitor = world.Find("Bartholomew");
    const Ref<DisplayNPCName> overHead = visitor->GetInChildren<DisplayNPCName>();
    // The first place is behind the player, on the camera's side, and the second in front of the
    // player. Both are close enough for the visitor to remain the target.
    for (const Vec3 place : {Vec3(0.4f, 0, -1.4f), Vec3(0.4f, 0, 2)}) {
        visitor->Get<RavidoduzNPC>()->PutAt(place, NO_TURN);
        world.Run(1);
        const bool coversPlayer = place.z < 0;
        EXPECT_TRUE(world.Find<InteractionCommunicator>("Player")->ActiveInterface);
        // The two labels take turns. When the visitor covers the player, the name overhead is
        // hidden and the one in the UI appears, and otherwise it is the other way round, so the
        // name can be read in just one place.
        EXPECT_EQ(overHead->opacity->alpha, coversPlayer ? 0 : 1);
        EXPECT_EQ(world.Find("Name")->ActiveSelf(), coversPlayer);
    }
}

TEST(Park, ASignIsReachedFromBesideTheView) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}]},
        {"template": "park/ParkPlayer", "name": "Player"},
        {"template": "park/ParkCamera", "name": "Eye", "components": [{"type": "CameraControllerTP", "target": "Player", "_lookTarget": "Player/LookTarget"}, {"type": "InteractableFinder", "root": "Player"}]},
        {"name": "Somebody", "position": [0, 0, 1.5], "components": [{"type": "BoxCollider", "center": [0, 1, 0], "size": [0.4, 2, 0.4]}, {"type": "ActivityActivator"}]},
        {"name": "Sign", "position": [1.7, 0, 1], "components": [{"type": "BoxCollider", "center": [0, 1, 0], "size": [0.4, 2, 0.4]}, {"type": "ActivityActivator"}]}]})");
    // Both are in reach here: Somebody 1.5 straight ahead, the sign about 2 away and some 60
    // degrees to the side.
    world.Run(1);
    EXPECT_EQ(world.Find<InteractableFinder>("Eye")->FocusName(), "Somebody") << "nearer to the middle";
    world.Find("Somebody")->SetActive(false);
    world.Run(0.5);
    EXPECT_EQ(world.Find<InteractableFinder>("Eye")->FocusName(), "Sign");
    // At z = -1 the sign is behind the player, who stands at z = 0, but it is still near.
    world.Find("Sign")->SetPosition({0.8f, 0, -1});
    world.Run(0.5);
    EXPECT_EQ(world.Find<InteractableFinder>("Eye")->FocusName(), "Sign") << "also when the player is just past it";
    // At 3.2 to the side the sign is out of reach, and the focus has to become empty instead of
    // staying with the last thing found.
    world.Find("Sign")->SetPosition({3.2f, 0, 1});
    world.Run(0.5);
    EXPECT_EQ(world.Find<InteractableFinder>("Eye")->FocusName(), "");

    // The sign gets the focus first and Somebody appears only later. The places are those of the
    // first check, which chose Somebody, so the different outcome comes from the focus being kept
    // once it is given.
    world.Find("Sign")->SetPosition({1.7f, 0, 1});
    world.Run(0.5);
    world.Find("Somebody")->SetActive(true);
    world.Run(0.5);
    EXPECT_EQ(world.Find<InteractableFinder>("Eye")->FocusName(), "Sign") << "somebody walks by";
    // A short push on the stick is enough to end that hold: once the player turns the view, the
    // choice is made anew.
    Input::SetStick("Look", {-0.3f, 0}, InputSource::Pad);
    world.Run(0.2f);
    EXPECT_EQ(world.Find<InteractableFinder>("Eye")->FocusName(), "Somebody") << "the player turns to them";
    Input::SetStick("Look", {0, 0}, InputSource::Pad);
}

TEST(Park, AFreeMouseFindsAVisitorBeforeAStand) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}]},
        {"template": "park/ParkPlayer", "name": "Player"},
        {"template": "park/ParkCamera", "name": "Eye", "components": [{"type": "CameraControllerTP", "target": "Player", "_lookTarget": "Player/LookTarget"}, {"type": "InteractableFinder", "root": "Player"}]},
        {"name": "Watch", "components": [{"type": "LikesInfo"}, {"type": "SceneObject", "obj": ".@LikesInfo"}]},
        {"template": "park/Visitor", "name": "Ann", "position": [1, 0, 2]},
        {"name": "Stand", "position": [0, 0, 4], "components": [{"type": "BoxCollider", "center": [0, 1, 0], "size": [4, 2, 1]}, {"type": "ActivityActivator"}]}]})");
    world.Run(1);
    const Ref<Entity> ann = world.Find("Ann");
    const Ref<InteractableFinder> finder = world.Find<InteractableFinder>("Eye");
    // The order matters, because the last value also makes Ann a child of the stand and leaves her
    // there. She must then still be found before the parent she belongs to.
    for (const float aside : {0.0f, 0.25f, 1.0f, 0.1f}) {
        if (aside == 0.1f) ann->SetParent(world.Find("Stand"));  // she takes an ice cream
        // The point is worked out after the change of parent, so it follows her wherever that
        // leaves her. It lies 0.8 above her position, on her body rather than at her feet.
        const Vec3 place = ann->Position() + UP * 0.8f + RIGHT * aside;
        // Only a move is queued and no press, so pointing alone has to change the target.
        PointerQueue::Add({PointerHappening::Move, 0, Vec2(CameraView::Main()->ToScreen(place))});
        world.Run(0.5);
        const bool isAnn = finder->currentInteractable() == ann->Get<IInteractable>();
        // Up to 0.25 beside her the pointer still finds Ann, though the wide stand is behind her.
        // At 1 it has left her and must not.
        EXPECT_EQ(isAnn, aside < 1) << aside << " m beside her";
    }
}

TEST(Likes, CelebrateANewLevelAfterTheRaceOrRide) {
    GameWorld world(R"({"entities": [
        {"name": "UI", "components": [{"type": "UIManager", "m_Root": "Views"}]},
        {"name": "Views", "children": [{"name": "NewLevel", "active": false, "components": [{"type": "Menu", "viewID": "LevelUpRavidoduz"}]},
            {"name": "NextRace", "active": false, "components": [{"type": "Menu", "viewID": "NextRace"}]}]},
        {"name": "Likes", "components": [{"type": "LikesManager", "likesRecoveryTimeSec": "LikesRecoverySeconds", "maxLikes": "MaxLikes", "likesSpend": "LikesSpend",
            "startCompetition": "startCompetition", "progressPoints": ["ParkLevel0", "ParkLevel1", "ParkLevel2"]}]}]})");
    world.Frames(1);
    const Ref<LikesManager> likes = LikesManager::Current();
    // This forbidder plays the part of a race or ride that is under way.
    likes->startCompetition->AddForbidder(likes.Get());
    // The points are enough for a new level, as the window below proves, but it has to wait until
    // the action is allowed again.
    likes->AddScore(6);
    world.Run(0.5);
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething());
    likes->startCompetition->RemoveForbidder(likes.Get());
    world.Run(0.5);
    EXPECT_TRUE(UIManager::Instance()->IsShowing<Menu>("LevelUpRavidoduz"));
    // Closing the window must use up the celebration. If the level were still marked as new, the
    // window would come back during the next run.
    UIManager::Instance()->GoBack();
    world.Run(0.5);
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething()) << "once";

    // The player asks for the next race while the icons of the last prize still fly. Both windows wait for the icons to
    // land.
    const Ref<Entity> coin = Entity::New("Coin");
    FlyingCoins::Instance()->Run({.num = 2, .sample = coin, .from = coin, .to = coin});
    // These points bring another level while the icons fly, so its window and NextRace now both
    // want to be shown.
    likes->AddScore(10);
    world.Run(0.5);
    UIManager::Instance()->Show<Menu>(true, "NextRace");
    // NextRace has to come first, although the level was reached before it was asked for.
    ASSERT_TRUE(world.RunUntil(5, [] { return UIManager::Instance()->IsShowing<Menu>("NextRace"); }));
    world.Run(0.5);
    // The race is marked as begun before the window closes. In the other order the level's window
    // could take its place in between.
    likes->startCompetition->AddForbidder(likes.Get());
    UIManager::Instance()->GoBack();
    world.Run(0.5);
    EXPECT_FALSE(UIManager::Instance()->IsShowingSomething()) << "the race has begun";
    likes->startCompetition->RemoveForbidder(likes.Get());
}

TEST(Crowd, NobodyVanishesInTheMiddleOfAFarewell) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}, {"type": "NavigationGround"}]},
        {"name": "Here"}, {"name": "There", "position": [60, 0, 0]}, {"template": "park/ParkPlayer", "name": "Player", "position": [0, 0, -8]},
        {"name": "Crowd", "components": [{"type": "RavidoduzsNPCManager", "npcTemplate": "template:park/Visitor", "numNPCs": 1, "player": "Player",
            "spawnPoints": ["Here", "There"], "despawnAnimation": "visitor/farewell", "npcEmojies": ["visitor/wave"]}]}]})");
    world.Frames(1);
    const Ref<RavidoduzNPC> visitor = RavidoduzsNPCManager::Current()->GetSpawnedNPCs().front();
    const Ref<Ravidoduz> player = world.Find<Ravidoduz>("Player");
    // A copy is needed, since the same visitor object is given a new name when it comes back.
    const std::string name = visitor->interactableName;
    float waved = 0;  // seconds
    // The condition also acts on the world: it keeps turning the visitor away from the player
    // until the farewell starts, and meanwhile adds up how long the farewell has been seen.
    ASSERT_TRUE(world.RunUntil(120, [&] {
        if (visitor->interactableName != name) return true;  // the visitor has come back as somebody else
        if (visitor->emoji->running) {
            // The emoji already counts as running while the visitor turns round. Only time in the
            // animator's Emoji state is added, so the turn cannot pass for waving.
            if (visitor->animatorController->IsIn("Emoji")) waved += Time::Delta();
        } else {
            const Vec3 fromPlayer = visitor->GetEntity().Position() - player->GetEntity().Position();
            visitor->GetEntity().SetRotation(LookRotation(AlongGround(fromPlayer)));  // it has to turn round first
            // A farewell that breaks off starts again from nothing, so the sum always belongs to
            // the latest one.
            waved = 0;
        }
        return false;
    }));
    // The animation must have played nearly to its end before the visitor became somebody else,
    // with 0.3 allowed for blending and single frames. A clip of 2 seconds would need more than
    // 1.7.
    EXPECT_GT(waved, RavidoduzsNPCManager::Current()->despawnAnimation->length - 0.3f);
}

TEST(Crowd, KeepsThePlayerCompanyAlsoAfterARaceOrRide) {
    struct Row {
        const char* name;
        void (*whatWasBefore)(GameWorld&);
    };
    const Row rows[] = {
        {"a race",
         [](GameWorld& world) {
             const Ref<RavidoduzsRaceManager> race = world.Find<RavidoduzsRaceManager>("Race");
             race->StartRace();
             // The race ends in the same frame in which it began. The crowd must take up its usual
             // work again even so.
             race->FinishGame();
         }},
        {"a ride",
         [](GameWorld& world) {
             const Ref<Hearthlings::SocialActivity::SocialActivity> swing =
                 world.Find<Hearthlings::SocialActivity::SocialActivity>("Swing");
             swing->Activate(world.Find<Ravidoduz>("Player"));
             swing->CancelActivity();
         }},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        GameWorld world(R"({"entities": [
            {"name": "UI", "components": [{"type": "UIManager"}]},
            {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}, {"type": "NavigationGround"}]},
            {"template": "park/ParkPlayer", "name": "Player"}, {"name": "Here", "position": [0, 0, 10]}, {"name": "Seat"},
            {"name": "Bench", "position": [12, 0, 0], "components": [{"type": "PointOfInterest"}]},
            {"name": "Swing", "components": [{"type": "SwingSocialActivity", "places": ["Seat"]}]},
            {"name": "Race", "components": [{"type": "RavidoduzsRaceManager", "player": "Player", "checkpointTemplate": "template:park/RaceRing", "slots": ["Here"]}]},
            {"name": "Crowd", "components": [{"type": "RavidoduzsNPCManager", "npcTemplate": "template:park/Visitor", "numNPCs": 1, "player": "Player",
                "playerCamera": "Player", "spawnPoints": ["Here"]}]}]})");
        world.Frames(1);
        const Ref<RavidoduzNPC> visitor = RavidoduzsNPCManager::Current()->GetSpawnedNPCs().front();
        const Ref<Entity> player = world.Find("Player");
        const auto isWithin = [&](float metres, const Ref<Entity>& place) {
            // The returned condition is called long after isWithin has returned, so it captures by
            // value. Its own copy of place keeps a reference usable that was passed in as a
            // temporary, as with the bench below.
            return [=] { return glm::distance(visitor->GetEntity().Position(), place->Position()) < metres; };
        };
        row.whatWasBefore(world);
        // At 60 away the visitor could hardly walk to within 12 in the time given, so this checks
        // that the crowd brings it back near the player.
        visitor->PutAt({0, 0, -60}, NO_TURN);
        EXPECT_TRUE(world.RunUntil(5, isWithin(12, player))) << "a friend far behind turns up again";

        visitor->PutAt({0, 0, 25}, NO_TURN);
        // From 25 away, a visitor with a leader has to come as near as 4.
        visitor->moveToLeader->SetLeader(player->Get<Ravidoduz>());
        EXPECT_TRUE(world.RunUntil(20, isWithin(4, player))) << "a friend led by the player comes along";
        visitor->moveToLeader->SetLeader(nullptr);
        // The bench is 12 from the player, so reaching it also shows that the visitor no longer
        // keeps to its former leader.
        EXPECT_TRUE(world.RunUntil(60, isWithin(1, world.Find("Bench"))))
            << "a friend who is free again goes its own way";
    }
}

TEST(Crowd, WhoeverTurnsUpElsewhereFindsItsWayFromThere) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [200, 2, 200]}, {"type": "NavigationGround"}]},
        {"name": "Hedge", "position": [0, 0, -14], "components": [{"type": "BoxCollider", "size": [16, 6, 1]}, {"type": "NavigationObstacle"}]},
        {"name": "Bench", "position": [0, 0, -18], "components": [{"type": "PointOfInterest"}]},
        {"template": "park/ParkPlayer", "name": "Player"}, {"name": "Afar", "position": [0, 0, -60]},
        {"name": "Crowd", "components": [{"type": "RavidoduzsNPCManager", "npcTemplate": "template:park/Visitor", "numNPCs": 1, "player": "Player",
            "playerCamera": "Player", "spawnPoints": ["Afar"]}]}]})");
    world.Frames(1);
    const Ref<RavidoduzsNPCManager> crowd = RavidoduzsNPCManager::Current();
    const Ref<Entity> visitor = crowd->GetSpawnedNPCs().front()->EntityRef();
    // Circulation and grouping are stopped so that nothing moves the visitor but its own walk.
    crowd->StopCirculation();
    crowd->StopGrouping();
    // It starts at z = -60, so passing -58 means that it is on its way, with a path laid from far
    // off.
    ASSERT_TRUE(world.RunUntil(60, [&] { return visitor->Position().z > -58; })) << "it sets out for the bench";
    crowd->StartCirculation();
    // The hedge is at z = -14 and the bench at -18. Once past -12 the visitor is on the player's
    // side, put there by the circulation that was just started again.
    ASSERT_TRUE(world.RunUntil(5, [&] { return visitor->Position().z > -12; })) << "the hedge stands between them now";
    // The hedge is 16 wide and has to be walked round. A path kept from before would lead from the
    // far side and know nothing of it, so the bench is reached only if the way is found anew.
    EXPECT_TRUE(
        world.RunUntil(40, [&] { return glm::distance(visitor->Position(), world.Find("Bench")->Position()) < 1; }));
}

TEST(CrowdRules, NicknamesDifferAndLikesKeepToTheirClass) {
    Nicknames names;
    std::vector<int> borne;
    // One nickname fewer than there are is drawn, and each must be new and between 1 and COUNT.
    // The 0 passed in lies outside that range and so stands for no earlier name.
    for (int i = 0; i < Nicknames::COUNT - 1; ++i) {
        const int name = names.Draw(0);
        EXPECT_TRUE(name >= 1 && name <= Nicknames::COUNT && !Contains(borne, name)) << name;
        borne.push_back(name);
    }
    // Hardly any name is free by now, so handing the old one straight back would be the easy
    // mistake to make.
    EXPECT_NE(names.Draw(borne.front()), borne.front()) << "whoever comes back is somebody else";

    // The numbers are drawn at random, so the bounds are tried fifty times.
    for (int i = 0; i < 50; ++i) {
        // A range from 3 to 3 leaves no choice but 3. With no classes at all, the result must
        // still fall between 5 and 999999.
        EXPECT_EQ(GenerateNumLikes({{1, {3, 3}}}), 3);
        const int any = GenerateNumLikes({});
        EXPECT_TRUE(any >= 5 && any <= 999999) << any;
    }
}
