/*
 * Gives tests the player's scene and short moves to aim, tap, walk to the ball and take it. The
 * larger moves are made of the smaller ones: TakeBall walks, WalkToBall aims, and the tap follows.
 * Input is shared by the whole program, so it is reset at both ends, or a stick still held would
 * push the player of the next test.
 */
#pragma once
#include "engine/input/Input.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Player/FirstPersonController.h"
#include "tests/game/GameWorld.h"

/// The game's player in a small scene. Tests control it through its buttons and sticks.
class PawsWorld : public GameWorld {
public:
    PawsWorld() : GameWorld("try/player.scene") {
        Input::Reset();
        Frames(2);
        paws = Find<TakeItemAbility>("Player");
        ball = Find<Item>("Ball");
        basket = Find<InterfaceApplyItem>("Basket");
    }
    ~PawsWorld() { Input::Reset(); }

    void LookAt(Vec3 point) {
        TurnTo(point);
        Frames(4);
    }
    void TurnTo(Vec3 point) {
        const Ref<Entity> player = Scenes::FindEntity("Player");
        const Vec3 way = point - Scenes::FindEntity("PlayerCamera")->Position();
        player->SetRotation(LookRotation({way.x, 0, way.z}));
        // Looking down is a positive angle, hence the minus: a point 1 below and 1 ahead gives 45
        // degrees. The body turns only sideways, the pivot only up and down.
        const float pitch = glm::degrees(std::atan2(-way.y, glm::length(Vec3(way.x, 0, way.z))));
        Scenes::FindEntity("CameraPivot")->SetLocalRotation(FromEuler({pitch, 0, 0}));
        pitchNow = pitch;
        // Nothing here switches the controller on again, so a test that has aimed cannot count on
        // the stick afterwards.
        player->Get<FirstPersonController>()->SetEnabled(false);  // it would level the view again
    }
    void Tap(const char* button) {
        Input::Press(button);
        // The button stays down for one whole frame so that an update can see it.
        Frames(1);
        Input::Release(button);
        Frames(2);
    }
    void WalkToBall() {
        Scenes::FindEntity("Player")->SetPosition({0, 0, 2.9f});
        LookAt(ball->GetEntity().Position());
    }
    void TakeBall() {
        WalkToBall();
        Tap("Act");
        // A failure returns from TakeBall only; the calling test goes on.
        ASSERT_TRUE(RunUntil(2, [&] { return paws->CurrentItem() == ball; }));
        RunUntil(2, [&] { return !paws->IsAnimating(); });
    }

    Ref<TakeItemAbility> paws;
    Ref<Item> ball;
    Ref<InterfaceApplyItem> basket;
    float pitchNow = 0;
};
