/*
 * A signboard fills the window with its texts and price, then shows it. `Pay` takes the coins and
 * raises `OnPay`, which the signboard passes on as `OnActivated`. Its subscription lasts from
 * `OnInteract` to the next `onGoBackPressed`, so a payment reaches the signboard that opened the
 * window.
 */
#include "game/Park/Rides/ActivityMenu.h"

#include "engine/platform/Translations.h"
#include "engine/ui/TranslatedText.h"
#include "game/Economy/CurrencyManager.h"
#include "game/Offers/ShortageMenus.h"
#include "game/Views/UIManager.h"

REGISTER(ActivityMenu, Menu)

void ActivityMenu::Initialize() {
    OnClick("Pay", &ActivityMenu::Pay);
    OnClick("Close", &ActivityMenu::GoBack);
}

void ActivityMenu::Set(const std::string& titleKey, const std::string& descrKey, const std::string& icon, int price) {
    ShowText(Part<Label>("lblTitle")->GetEntity(), Translations::Get(titleKey, titleKey));
    ShowText(Part<Label>("lblDescription")->GetEntity(), Translations::Get(descrKey, descrKey));
    Part<Image>("imgIcon")->picture = icon;
    Part<Button>("Pay")->text = pricePrefix + std::to_string(price);
    currPrice = price;
}

void ActivityMenu::Pay() {
    const Ref<CurrencyManager> currencies = CurrencyManager::Instance();
    if (!currencies->IsCurrencyEnough(CurrencyType::Coin, float(currPrice))) {
        // Nothing is raised or closed here, and no coins are taken.
        UIManager::Instance()->Show<NotEnoughZudorirodurMenu>();
        return;
    }
    currencies->SubtractCurrencyValue(CurrencyType::Coin, float(currPrice));
    if (paySFX) SoundManager::Instance()->PlaySound(paySFX);
    // Raised before `GoBack`: the signboard unsubscribes on `onGoBackPressed` and must hear of the
    // payment first.
    OnPay();
    GoBack();
}

namespace Hearthlings::SocialActivity {

REGISTER(Hearthlings::SocialActivity::ActivityActivator, Interactable)

void ActivityActivator::OnStart() {
    menu = UIManager::Instance()->GetView<ActivityMenu>();
    if (menu) menu->onGoBackPressed.Add(this, &ActivityActivator::GoBack);
}

void ActivityActivator::OnInteract(IInteractAbility&) {
    if (!menu || !IsAllowed()) return;
    // Without the flag, two openings with no going back in between would start the ride twice for
    // one payment.
    if (!_isSubscribedToOnPay) menu->OnPay.Add(this, &ActivityActivator::Activated);
    _isSubscribedToOnPay = true;
    menu->Set(titleKey, descrKey, icon, price ? price->val : 0);
    UIManager::Instance()->Show<ActivityMenu>();
}

void ActivityActivator::GoBack() {
    menu->OnPay.RemoveAll(this, &ActivityActivator::Activated);
    _isSubscribedToOnPay = false;
}

void ActivityActivator::OnDestroyed() {
    if (!menu) return;
    GoBack();
    menu->onGoBackPressed.RemoveAll(this, &ActivityActivator::GoBack);
}

}  // namespace Hearthlings::SocialActivity
