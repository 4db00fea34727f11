#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Actions/GameAction.h"
#include "game/Adverts/AdButton.h"
#include "game/Tables/TableValues.h"

/// One racer's line in the results.
class RaceResultLine final : public Component {
public:
    void Set(int place, const std::string& name, int reward, bool player);

    // Set in the template.
    Color normalBGColor, playerBGColor, normalOutlineColor, playerOutlineColor, normalLeftColor, normalRewColor,
        playerRewColor;
    FIELDS(normalBGColor, playerBGColor, normalOutlineColor, playerOutlineColor, normalLeftColor, normalRewColor,
           playerRewColor)

private:
    template <class T> Ref<T> Part(const char* name) const;
};

/// Shows how a competition ended. The window closes only when the player claims the coins.
class RaceResultMenu final : public Component {
public:
    void Show();
    bool IsShown() const { return GetEntity().ActiveSelf(); }
    /// `place` counts from 0.
    void SetResults(int place, const std::string& name, bool player);
    void ClaimNormal() { Claim(reward); }
    void ClaimAd() { Claim(adMultiplier->val * reward); }
    METHODS(ClaimNormal, ClaimAd)
    Event<> onClose;
    /// Pays a prize that the player had not claimed when the game was closed.
    static void GiveWaitingPrize();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    std::vector<Ref<RaceResultLine>> lines;       // by place
    std::vector<Ref<StringIntData>> rewardTable;  // coins, by place
    Ref<StringIntData> adMultiplier;
    std::string placement;      // of the advert
    Ref<GameAction> playEmoji;  // forbidden while it is open
    FIELDS(lines, rewardTable, adMultiplier, placement, playEmoji)
    void Check(ContentCheck& check) const override {
        check.Needs(adMultiplier, "adMultiplier");
        check.That(rewardTable.size() >= lines.size(), "rewardTable needs one for each line");
    }

private:
    void Claim(int r);
    void Close();
    Ref<AdButton> adButton;
    int reward = 0;
};

/// Adds so much of a currency when it is told to. No scene has one:
/// windows pay by themselves, with a sound and flying icons.
class CurrencyReward final : public Component {
public:
    void Claim();
    METHODS(Claim)

    CurrencyType type = CurrencyType::Coin;
    Ref<StringIntData> amount;
    FIELDS(type, amount)
    void Check(ContentCheck& check) const override { check.Needs(amount, "amount"); }
};
