#include "game/Birth/GiveAwayCatController.h"

#include "engine/platform/Translations.h"
#include "engine/render/ModelRenderer.h"
#include "engine/ui/Label.h"
#include "game/Common/StringConstants.h"
#include "game/Views/UIManager.h"

REGISTER(GiveAwayCatView, Menu)
REGISTER(GiveAwayCatController)
REGISTER(KittenVisualViewer)

static void ReportWindow(Node what) {
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, StringConstants::KittenBirthAnalyticsRootEvent,
                         {{"kitten_guest_window", std::move(what)}});
}

// ---- the window ----

void GiveAwayCatView::Initialize() {
    OnClick("defaultGiveAwayButton", &GiveAwayCatView::Shelter);
    OnClick("iapGiveAwayButton", &GiveAwayCatView::BuyIsland);
    OnClick("iapGiveAwayButtonAfterBuy", &GiveAwayCatView::Island);
    OnClick("Close", &GiveAwayCatView::OnClickClose);
    if (const Ref<AdButton> family = AdButton::On(*this, "rewardGiveAwayButton", "rew_kitten_family"))
        family->OnClick().Add(this, &GiveAwayCatView::Family);
}

void GiveAwayCatView::Show(Turn turn) {
    SoundingMenu::Show(turn);
    LocalizeText();
    ReportWindow(Node("window_open"));
}

void GiveAwayCatView::LocalizeText() {
    const std::pair<const char*, const char*> texts[] = {
        {"titleText", SELECT_NEW_HOME_KEY},
        {"shelterText", SHELTER_KEY},
        {"familyText", FAMILY_KEY},
        {"kittyIslandText", KITTY_ISLAND_KEY},
        {"shelterDescriptionText", SHELTER_DISCRIPTION_KEY},
        {"familyDescriptionText", FAMILY_DISCRIPTION_KEY},
        {"kittyIslandDescriptionText", KITTY_DISCRIPTION_ISLAND_KEY},
    };
    for (const auto& [name, key] : texts)
        if (const Ref<Label> label = Part<Label>(name)) label->text = Translations::Get(key, key);
    for (const char* name : {"defaultGiveAwayButton", "iapGiveAwayButtonAfterBuy"})
        if (const Ref<Button> button = Part<Button>(name)) button->text = Translations::Get(SELECT_KEY, SELECT_KEY);
}

void GiveAwayCatView::SetButtonState(bool isClaimed) {
    if (const Ref<Button> buy = Part<Button>("iapGiveAwayButton")) buy->GetEntity().SetActive(!isClaimed);
    if (const Ref<Button> go = Part<Button>("iapGiveAwayButtonAfterBuy")) go->GetEntity().SetActive(isClaimed);
}

void GiveAwayCatView::OnClickClose() {
    ReportWindow(Node("window_close"));
    OnClickExitButton();
}

// ---- the choice ----

Routine GiveAwayCatController::InitializeAsync() {
    InitializeInstance();
    if (view) {
        view->OnClickGiveAway.Add(this, &GiveAwayCatController::OnClickGiveAway);
        view->OnClickGiveAwayIAPAfterBuy.Add(this, &GiveAwayCatController::OnClickGiveAwayIAP);
        view->OnClickGiveAwayReward.Add(this, &GiveAwayCatController::OnClickGiveAwayReward);
        view->OnClickGiveAwayIAP.Add(this, &GiveAwayCatController::OnBuyIap);
        view->OnClickExitButton.Add(this, &GiveAwayCatController::Close);
    }
    if (iapGiveAwayKitten) iapGiveAwayKitten->OnBuySuccess.Add(this, &GiveAwayCatController::UpdateButtonState);
    isInitialized = true;
    co_return;
}

void GiveAwayCatController::SetupPanel() {
    isBuying = false;
    UIManager::Instance()->Show<GiveAwayCatView>();
    if (view) view->SetButtonState(IsClaimed());
}
void GiveAwayCatController::Close() {
    isBuying = false;
    UIManager::Instance()->Hide<GiveAwayCatView>();
}

void GiveAwayCatController::OnBuyIap() {
    isBuying = true;
    if (iapGiveAwayKitten) iapGiveAwayKitten->StartPurchase();
}

void GiveAwayCatController::UpdateButtonState() {
    if (view) view->SetButtonState(IsClaimed());
    // The kitten moves to the island only if the player has just bought that in the open window. This is also called at
    // each start, and for purchases that are confirmed late.
    if (std::exchange(isBuying, false) && view && view->GetEntity().Active()) OnClickGiveAwayIAP();
}

void GiveAwayCatController::Check(ContentCheck& check) const {
    check.Needs(view, "view");
    check.Needs(iapGiveAwayKitten, "iapGiveAwayKitten");
}

void GiveAwayCatController::SetKittenMaterials(const std::string& coat) {
    if (kittenViewer) kittenViewer->SetMaterials(coat);
}

void GiveAwayCatController::Choose(const char* place, const Event<>& chosen) {
    Node answer = Node::Map();
    answer.Set("choose_place", place);
    ReportWindow(std::move(answer));
    chosen();
    Close();
}
void GiveAwayCatController::OnClickGiveAway() { Choose("place_shelter", OnDefaultGiveAway); }
void GiveAwayCatController::OnClickGiveAwayReward() { Choose("place_family", OnRewardGiveAway); }
void GiveAwayCatController::OnClickGiveAwayIAP() { Choose("place_island", OnIAPGiveAway); }

// ---- the kitten in the window ----

void KittenVisualViewer::SetMaterials(const std::string& coat) {
    if (kittenVisualModel) kittenVisualModel->SetCoat(coat);
}
void KittenVisualViewer::Rotate() {
    if (!kittenVisualModel) return;
    Entity& kitten = kittenVisualModel->GetEntity();
    kitten.SetLocalRotation(kitten.LocalRotation() * FromAxis(UP, transformRotateSpeed * ANGLE * Time::RealDelta()));
}
