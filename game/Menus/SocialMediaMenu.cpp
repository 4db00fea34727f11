#include "game/Menus/SocialMediaMenu.h"

#include "engine/platform/Outside.h"
#include "engine/platform/Translations.h"
#include "engine/script/ScriptWords.h"
#include "game/Common/StringConstants.h"
#include "game/Saving/SaveHolder.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

using namespace Corvale::Master;

/// The web page that was opened last.
SCRIPT_READING("page", [](const std::vector<std::string>&) { return Node(Browser::LastOpened()); })

REGISTER(Game::Scripts::Menus::SocialMediaDeactivator)
REGISTER(Game::Scripts::Menus::SocialPetElement)
REGISTER(Game::Scripts::Menus::SocialMediaMenu, Menu)
REGISTER(Game::Scripts::Menus::NotifyButton)
REGISTER(Game::Scripts::Menus::SocialMediaNotify, Game::Scripts::Menus::NotifyButton)

namespace Game::Scripts::Menus {

namespace {

void TellCommunity(const std::string& what) {
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities", {{"community_window", what}});
}

}  // namespace

void SocialMediaDeactivator::OnStart() {
    if (Translations::MachineCode() != _language) GetEntity().SetActive(false);
}

// ---- one page ----

void SocialPetElement::SetUp(const SocialElementSettings& settings) {
    _socialElementSettings = settings;
    const Ref<Entity> button = GetEntity().FindChild("button");
    if (const Ref<Button> face = button ? button->Get<Button>() : nullptr)
        face->onClick.Add(this, &SocialPetElement::Get);
}

bool SocialPetElement::WasVisited() const {
    return SaveHolder::SaveService()->GetInt(_socialElementSettings.Name, 0) == 1;
}

void SocialPetElement::InitReward(const std::string& rewardIcon, int reward) {
    icon = rewardIcon;
    _socialElementSettings.ScoreCount = reward;
    ShowReward();
}

void SocialPetElement::ShowReward() {
    const Ref<Card> card = Component::Get<Card>();
    if (!card) return;
    if (WasVisited()) return card->Show(CardState::Own, Translations::Get("UI/open_page", "Open"));
    card->Show(CardState::Get, "+" + std::to_string(_socialElementSettings.ScoreCount));
    const Ref<Entity> button = GetEntity().FindChild("button");
    if (const Ref<Button> face = button ? button->Get<Button>() : nullptr) face->picture = icon;
}

void SocialPetElement::GoToURL() const { Browser::Open(_socialElementSettings.Url); }

void SocialPetElement::Get() {
    GoToURL();
    if (WasVisited()) return;
    FirstTimeActivated(_socialElementSettings.ScoreCount);
    SaveHolder::SaveService()->SetInt(_socialElementSettings.Name, 1);
    TellCommunity(_socialElementSettings.Name);
    ShowReward();
}

// ---- the window ----

void SocialMediaMenu::Initialize() {
    for (const SocialElementSettings& link : links) {
        const Ref<Entity> card = GetEntity().FindDeep(link.card);
        if (!card) {
            Log::Error(this, "There is no card '" + link.card + "' for " + link.Name + ", left out");
            continue;
        }
        const Ref<SocialPetElement> element = card->Add<SocialPetElement>();
        element->SetUp(link);
        element->FirstTimeActivated.Add(this, &SocialMediaMenu::OnFirstTimeActivated);
        _elements.push_back(element);
        if (!link.language.empty()) card->Add<SocialMediaDeactivator>()->_language = link.language;
    }
    OnClick("Close", &SocialMediaMenu::Close);
    if (const Ref<Button> developer = Part<Button>("SocialDeveloperElement")) {
        developer->onClick.Add({this, [this] { OpenDeveloper(); }});
        developer->GetEntity().SetActive(!developerUrl.empty());
    }
}

void SocialMediaMenu::OpenDeveloper() const { Browser::Open(developerUrl); }

void SocialMediaMenu::InitRewards(const std::string& rewardIcon, int rewardAmount) {
    for (const Ref<SocialPetElement>& element : _elements) element->InitReward(rewardIcon, rewardAmount);
}

void SocialMediaMenu::Show(Turn turn) {
    Menu::Show(turn);
    Ads::HideBanner();
    TellCommunity("window_open");
}

void SocialMediaMenu::Hide(Turn turn) {
    Menu::Hide(turn);
    Ads::ShowBanner();
}

void SocialMediaMenu::OnFirstTimeActivated(int scoreCount) {
    GoBack();
    AddScore(scoreCount);
}

void SocialMediaMenu::Close() {
    GoBack();
    uiSoundWindowComponent.ButtonTapSoundPlay();
}

// ---- the button in the HUD ----

void NotifyButton::OnStart() {
    const Ref<Button> button = Get<Button>();
    if (!button) return;
    button->onClick.Add(this, &NotifyButton::Clicked);
    button->badge = SaveHolder::SaveService()->GetInt(SaveKey(), 0) == 1 ? "" : "!";
}

void NotifyButton::Clicked() {
    if (const Ref<Button> button = Get<Button>()) button->badge.clear();
    SaveHolder::SaveService()->SetInt(SaveKey(), 1);
    UiSoundWindowComponent().ButtonTapSoundPlay();
    Open();
}

const char* SocialMediaNotify::SaveKey() const { return StringConstants::SocialMedia; }
void SocialMediaNotify::Open() const { UIManager::Instance()->Show<SocialMediaMenu>(); }

}  // namespace Game::Scripts::Menus
