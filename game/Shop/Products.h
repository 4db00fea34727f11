#pragma once
// What the shop gives: hearts, tickets, devices that serve by themselves, and a game without adverts.

#include "game/Shop/IAP.h"

/// So many of something that is used up.
class IapPack : public IAP {
public:
    int BoughtCount() const { return Corvale::IAP::API::GetValue(iapProductName); }
};

class IapHearts final : public IapPack {
protected:
    void Purchase() override;
};

class IapTickets final : public IapPack {
protected:
    void Purchase() override;
};

/// A bowl or tray of the house becomes automatic.
class IapAutoDevice final : public IAP {
public:
    std::string deviceID;
    FIELDS(deviceID)
    void Check(ContentCheck& check) const override { check.That(!deviceID.empty(), "deviceID is missing"); }

protected:
    void Purchase() override;
};

/// Adverts stay away from the first frame of the next start on, also offline: what was owned last time holds until the
/// store says otherwise.
class IapNoAds final : public IAP {
public:
    void OnCreated() override;

    // Set in the scene.
    std::string iapName;              // begins the key under which it is remembered
    std::vector<Ref<Entity>> toHide;  // of no use without adverts
    std::vector<Ref<Entity>> toShow;
    FIELDS(iapName, toHide, toShow)
    void Check(ContentCheck& check) const override { check.That(!iapName.empty(), "iapName is missing"); }

protected:
    void Init() override;
    void Purchase() override;

private:
    std::string ClaimedKey() const { return iapName + ":claimed"; }
    bool IsClaimed() const;
    void Claim(bool isClaimed) const;
};
