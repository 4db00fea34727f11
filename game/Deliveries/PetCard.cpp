#include "game/Deliveries/PetCard.h"

#include "engine/platform/Translations.h"
#include "game/Common/Utils.h"
#include "game/Deliveries/DeliveryManager.h"
#include "general/Extensions.h"
#include "services/master/ads/Ads.h"

using Module::General::Extensions;

REGISTER(PetCard)

void PetCard::OnStart() { Translations::OnChanged().Add(this, &PetCard::OnUpdateTranslate); }

void PetCard::SetUp(Ref<Pet> newPet, int level, Ref<Delivery> newDelivery) {
    pet = newPet;
    coming = newDelivery;
    neededLevel = level;
    prevAff = -1;
    updateInterval = 0;
    const std::pair<const std::vector<Ref<Entity>>*, bool> cases[] = {
        {&onCatKnown, pet && !coming},
        {&onCatUnknown, !pet && !coming},
        {&onDelivery, bool(coming)},
    };
    // Hides first and shows afterwards, because some parts belong to several cases.
    for (const bool isShown : {false, true})
        for (const auto& [parts, isCase] : cases)
            for (const Ref<Entity>& part : *parts)
                if (part && isCase == isShown) part->SetActive(isShown);
    btnClaim->GetEntity().SetActive(false);
    if (pet) {
        UpdateName();
        catIcon->picture = pet->icon;
    } else if (coming && coming->timeLeftSeconds() <= 0) {
        lblTime->text = Utils::GetTimeStr(0);
    }
    OnUpdateTranslate();
    lblLevel->text = std::to_string(level);
}

void PetCard::UpdateName() {
    if (pet) catName->text = pet->LocalizedName();
}

void PetCard::OnUpdateTranslate() {
    lblWillOpen->text = Extensions::SafeStringFormat(Translations::Get(localizationLockedCatKey), {neededLevel});
    WriteReduction();
}

void PetCard::WriteReduction() {
    const int minutes = GetMinutes(reduceTime);
    lblReduceTime->text =
        coming && coming->timeLeftSeconds() > reduceTime
            ? Format("-{0} {1}", minutes, Extensions::SafeStringFormat(Translations::Get(minusMinutesKey), {minutes}))
            : Translations::Get(localizationGetKey);
}

void PetCard::OnFrame() {
    if (pet && progressbar && pet->affection != prevAff) {
        prevAff = pet->affection;
        progressbar->SetValue(prevAff);
    }
    if (!coming) return;
    if (coming->delivered()) {
        if (btnClaim->GetEntity().ActiveSelf()) return;
        btnClaim->GetEntity().SetActive(true);
        lblTime->text = Utils::GetTimeStr(0);
    } else if ((updateInterval -= Time::RealDelta()) <= 0) {
        lblTime->text = Utils::GetTimeStr(coming->timeLeftSeconds());
        updateInterval = 1;
    }
}

void PetCard::Accelerate() {
    if (!coming || !Corvale::Master::Ads::IsAdReady(Corvale::Master::AdType::Rewarded)) return;
    DeliveryManager::Instance()->Accelerate(coming, reduceTime, {this, &PetCard::Accelerated});
}

void PetCard::Accelerated() {
    WriteReduction();
    updateInterval = 0;
    OnFrame();
}

void PetCard::Claim() {
    btnClaim->GetEntity().SetActive(false);
    onClaim(coming);
}
