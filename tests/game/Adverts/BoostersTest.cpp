/*
 * Checks that the heart booster stays on offer when a level limit is reached while the progression
 * still has levels left, and goes once the score has passed them all.
 */
#include "game/Adverts/Boosters.h"

#include "game/Economy/Progression.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Scenes/GameController.h"
#include "tests/game/RunningGame.h"

TEST_F(RunningGame, HeartsAreOfferedAsLongAsTheyLeadOn) {
    const Ref<BoostersManager> boosters = Scenes::Find<BoostersManager>();
    Events<GameEvents>::Invoke(GameEvents::OnMaxLevelReached, 5);
    EXPECT_TRUE(boosters->Enabled()) << "that was the park's last level";
    // Enough points to reach the last level of the whole progression, which the second event then
    // reports.
    GameController::Instance()->Progression()->AddScore(1000000);
    Events<GameEvents>::Invoke(GameEvents::OnMaxLevelReached, GameController::Instance()->Progression()->LevelMax());
    EXPECT_FALSE(boosters->Enabled());
}
