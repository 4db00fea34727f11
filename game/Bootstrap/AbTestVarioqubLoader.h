#pragma once
#include "game/Bootstrap/AbstractSingleton.h"
#include "game/Bootstrap/ReadyController.h"

namespace Game::Scripts::Managers::ABTest {

/// Answers which variant of each remotely decided test this player is in. No remote service is asked in this build:
/// everybody gets the same.
class AbTestVarioqubLoader final : public AbstractSingleton<AbTestVarioqubLoader>, public IReady {
public:
    int GetWishManagerSettingsIndex() const { return 0; }
    /// 1: 30 s, 2: 45 s without interstitials after a rewarded advert; else the ads' own time.
    int GetRewardInfluenceOnInterIndex() const { return 0; }
    bool GetTutorialIsShort() const { return true; }
    bool GetCatsForRewardEnable() const { return false; }
    bool GetRewardWishIsEnable() const { return false; }
    bool GetAdditionalInterEnable() const { return true; }

    bool IsReady() const override;

    /// It has nothing to do but answer, so its object goes at once.
    void OnCreated() override { Destroy(EntityRef()); }

    bool isAbTestLoadingEnabled = true;
    FIELDS(isAbTestLoadingEnabled)

protected:
    bool dontDestroy() const override { return true; }
};

}  // namespace Game::Scripts::Managers::ABTest

using Game::Scripts::Managers::ABTest::AbTestVarioqubLoader;
