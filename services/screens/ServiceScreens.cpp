/*
 * Shows the adverts, the banner and the shop dialog that AdService and StoreService ask for.
 * ServiceScreens::OnFrame polls both services and switches the panels on or off. The buttons only
 * pass the player's answer to the service; a panel goes away when a later frame finds nothing to
 * show.
 */
#include "services/screens/ServiceScreens.h"

#include <cmath>

#include "engine/platform/AdService.h"
#include "engine/platform/StoreService.h"
#include "engine/platform/Translations.h"
#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"
#include "engine/ui/TranslatedText.h"

namespace Corvale {

REGISTER(Corvale::AdvertScreen)
REGISTER(Corvale::StoreDialog)
REGISTER(Corvale::ServiceScreens)

void AdvertScreen::OnEnabled() {
    if (adverts.empty()) return;
    // The remainder starts the list again: with 3 adverts, a count of 3 picks the first one. The
    // check above keeps it from dividing by zero.
    const Advert& advert = adverts[shown++ % adverts.size()];
    background->color = advert.color;
    picture->picture = advert.picture;
    // The translation keys contain the picture's name, so renaming a picture also changes the keys
    // of its title and text.
    const std::string term = "ads/" + advert.picture;
    title->text = Translations::Get(term + "/title", advert.title);
    text->text = Translations::Get(term + "/text", advert.text);
    // Sets the countdown and the close button now, so that they do not keep the state of the
    // previous advert.
    OnFrame();
}

void AdvertScreen::OnFrame() {
    const AdService::Screen* screen = AdService::CurrentScreen();
    if (!screen) return;
    // Rounds up, so 2.3 seconds into a wait of 5 it shows 3, and 0 appears only when the time is
    // over.
    const auto secondsUntil = [&](float second) { return int(std::ceil(second - screen->secondsShown)); };
    if (screen->rewardAfter > 0)
        countdown->text = screen->rewarded ? Translations::Get("ads/reward_earned", "The reward is yours")
                                           : Format(Translations::Get("ads/reward_in", "Reward in {0}"),
                                                    secondsUntil(screen->rewardAfter));
    else
        countdown->text =
            screen->secondsShown < screen->closableAfter
                ? Format(Translations::Get("ads/close_in", "Close in {0}"), secondsUntil(screen->closableAfter))
                : "";
    // Depends on closableAfter alone, also for adverts whose countdown is about the reward.
    closeButton->GetEntity().SetActive(screen->secondsShown >= screen->closableAfter);
}

void AdvertScreen::Close() { AdService::Close(); }

void StoreDialog::OnEnabled() {
    const StoreListing* listing = StoreService::Dialog();
    if (!listing) return;
    ShowText(*title, Translations::Get("store/" + listing->id, listing->title));
    text->text = listing->description.empty()
                     ? Translations::Get("store/play_money", "This shop takes play money only.")
                     : listing->description;
    buyButton->text = listing->priceText;
}

void StoreDialog::Buy() { StoreService::AnswerDialog(true); }
void StoreDialog::Cancel() { StoreService::AnswerDialog(false); }

void ServiceScreens::PlaceBanner() const {
    const AdService::BannerLook& look = AdService::Banner();
    const Ref<Element> place = strip->Get<Element>();
    // A width of 0 or less stretches the anchors from 0 to 1. Otherwise both anchors and the pivot
    // share one point: with place.x at 0.5 the strip is centred.
    const bool fillsWidth = look.width <= 0;
    place->anchorMin = {fillsWidth ? 0 : look.place.x, look.place.y};
    place->anchorMax = {fillsWidth ? 1 : look.place.x, look.place.y};
    place->pivot = look.place;
    place->size = {look.width, AdService::BannerHeight()};
    strip->color = look.background;
}

void ServiceScreens::OnFrame() {
    AdService::SetScreen(Interface::Unit(), Interface::SafeArea().y);
    advert->SetActive(AdService::CurrentScreen() != nullptr);
    // Placed before it is switched on, so the strip does not appear with an old position or
    // colour.
    if (AdService::IsBannerShown()) PlaceBanner();
    banner->SetActive(AdService::IsBannerShown());
    storeDialog->SetActive(StoreService::Dialog() != nullptr);
}

static void ShowServiceScreens() {
    const Ref<Entity> screens = Templates::Load("services/ServiceScreens");
    if (screens) Clone(screens)->KeepOnLoad();
}
LOAD_HOOK(5, ShowServiceScreens)

}  // namespace Corvale
