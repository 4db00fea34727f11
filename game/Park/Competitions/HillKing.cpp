#include "game/Park/Competitions/HillKing.h"

#include "engine/platform/Translations.h"
#include "game/Common/Utils.h"
#include "game/Sound/SoundManager.h"

REGISTER(RavidoduzsHillKingManager, CompetitionManager)
REGISTER(Crown)

void RavidoduzsHillKingManager::CheckPoint(Ref<RaceCheckpoint> checkpoint, Ref<Ravidoduz> ravidoduz) {
    CompetitionManager::CheckPoint(checkpoint, ravidoduz);
    if (!GetRacerData(ravidoduz)) return;
    if (ravidoduz == player) {
        if (collectSFX) SoundManager::Instance()->PlaySound(collectSFX);
        Utils::SendAnalytics("qr_competitions>qr_king_info>qr_king_crown_collect");
    }
    Unpoint(checkpoint);
    checkpoint->GetEntity().SetActive(false);
    UpdatePlaces();
}

void RavidoduzsHillKingManager::Finish(Ref<Ravidoduz> ravidoduz) {
    if (!IsRunning()) return;
    if (finishSFX) SoundManager::Instance()->PlaySound(finishSFX);
    Decide();
    if (lblDone) {
        const std::string name = ravidoduz->LocalizedName(), text = Translations::Get(doneLocKey);
        lblDone->text = text.empty() ? name : Replace(text, StringConstants::SYMBOL_VALUE, name);
    }
    Crowned(ravidoduz);
    if (cheerClip) ravidoduz->ShowGesture(cheerClip, false, false);
    Log::Info(ravidoduz.Get(), "Finish " + Log::NameOf(ravidoduz.Get()));
}

void RavidoduzsHillKingManager::Crowned(const Ref<Ravidoduz>& winner) {
    if (!crown) return;
    crown->target = winner->GetEntity().FindDeep("Head");
    crown->GetEntity().SetParent(crown->target);  // so that whoever looks through the winner looks through it, too
    crown->GetEntity().SetActive(true);
    removeCrownRoutine.Stop();
    removeCrownRoutine = StartRoutine(RemoveCrownRoutine());
}

Routine RavidoduzsHillKingManager::RemoveCrownRoutine() {
    AWAIT(Seconds(180));
    crown->GetEntity().SetActive(false);
}

void Crown::OnEnabled() {
    CastHit ground;
    if (vfx && Physics::RayCast(GetEntity().Position(), -UP, Physics::ANY_DISTANCE, ground))
        vfx->SetPosition(ground.point);
}
