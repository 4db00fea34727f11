#include "game/SeasonPass/PetMark.h"

#include "engine/platform/Translations.h"
#include "engine/ui/Image.h"
#include "game/Pets/PetsManager.h"
#include "game/SeasonPass/LevelUpMenu.h"
#include "game/Views/UIManager.h"
#include "general/Extensions.h"

REGISTER(Game::Scripts::Davaroz::PetMark, VavezeviMark)

namespace Game::Scripts::Davaroz {

static constexpr float SECONDS_FOR_AD = 1800;

void PetMark::Init(int newScore, int newCurrScore, Ref<Reward> newReward) {
    VavezeviMark::Init(newScore, newCurrScore, newReward);
    if (animatedText) animatedText->SetActive(false);
    const PetInfo* info = Pet() ? Pet()->Info() : nullptr;
    if (info) ShowPicture(info->IconDelivery());
    if (rewardDisplay) {
        rewardDisplay->SetActive(false);
        if (const Ref<Image> face = info ? rewardDisplay->Get<Image>() : nullptr) face->picture = info->IconDelivery();
        if (const Ref<LevelUpMenu> levels = Pet() ? UIManager::Instance()->GetView<LevelUpMenu>() : nullptr) {
            levels->OnClosed.RemoveAll(this, &PetMark::TryPlayRewardAnimation);
            levels->OnClosed.Add(this, &PetMark::TryPlayRewardAnimation);
        }
    }
    SetPetShown(true);
}

std::string PetMark::TitleText() const { return Pet() ? PetsManager::GetLocalization(Pet()->SkinId()) : ""; }

bool PetMark::StopProgress() const {
    if (!Pet()) return state < MarkState::Claimed;
    if (state == MarkState::CanBeClaimed) return !Pet()->IsForReward();
    return state == MarkState::NotReached || state == MarkState::Reached;
}

void PetMark::Claim() {
    if (state == MarkState::CanBeClaimed) VavezeviMark::Claim();
}

void PetMark::UpdateScore(float currentScore, bool isForce) {
    VavezeviMark::UpdateScore(currentScore, isForce);
    const bool isReached = IsReached(currentScore);
    if (IsOnItsWay() && state >= MarkState::Claimed) {
        OfferForAd("rew_petdelivery_main_window", ButtonText());
        return;
    }
    if (!NeedsRefresh(currentScore, isForce)) return;
    const bool isWaitingForAd = isReached && state == MarkState::CanBeRewarded;
    if (!isWaitingForAd) StopOffer();
    if (state == MarkState::Done || (isReached && state > MarkState::CanBeClaimed && !isWaitingForAd)) {
        Show(CardState::Done);
        SetPetShown(true);
    } else if (isWaitingForAd) {
        OfferForAd("rew_petpass_pet", "");
    } else {
        Show(isReached ? CardState::Own : CardState::Locked);
    }
    if (!lblScoreLeft) return;
    lblScoreLeft->text = std::to_string(std::max(0, score - int(currentScore)));
    const Ref<Entity> heart = lblScoreLeft->GetEntity().Parent();
    heart->SetActive(youAreNext && !isReached);
}

void PetMark::TryPlayRewardAnimation(Ref<Reward> left) {
    if (left != reward || state != MarkState::CanBeRewarded) return;
    if (rewardDisplay) rewardDisplay->SetActive(true);
    if (const Ref<LevelUpMenu> levels = UIManager::Instance()->GetView<LevelUpMenu>())
        levels->OnClosed.RemoveAll(this, &PetMark::TryPlayRewardAnimation);
}

void PetMark::SetPetShown(bool isShown) {
    if (icon) icon->GetEntity().SetActive(isShown);
}

std::string PetMark::ButtonText() const {
    if (delivery->timeLeftSeconds() <= SECONDS_FOR_AD) return Translations::Get(_getTextKey);
    return "-30 " + Module::General::Extensions::SafeStringFormat(Translations::Get(_timeTextKey), {30});
}

void PetMark::Paid() { state == MarkState::CanBeRewarded ? onClaimAdWatched(this) : onAdWatched(this); }

void PetMark::OnAccelerated() {
    if (!animatedText) return;
    animatedText->SetActive(true);
    const auto hide = [text = animatedText] {
        if (text) text->SetActive(false);
    };
    CallLaterReal(this, 1, {this, hide});
}

}  // namespace Game::Scripts::Davaroz
