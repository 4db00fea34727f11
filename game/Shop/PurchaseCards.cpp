#include "game/Shop/PurchaseCards.h"

#include "engine/platform/Preferences.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Interface.h"
#include "game/Economy/WalletsManager.h"
#include "game/Effects/FlyingCoins.h"
#include "game/Saving/SaveHolder.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/SceneManager2.h"
#include "game/Sound/SoundManager.h"
#include "game/Views/Menu.h"
#include "game/Views/UIManager.h"

REGISTER(PanelSuccessPurchased)
REGISTER(PurchaseCards)

static constexpr float HIDE_SECONDS = 0.25f;

// ---- one card ----

void PanelSuccessPurchased::Show(const CardFace& face) {
    if (image) image->picture = face.picture;
    if (text) text->text = face.title;
    shownUntil = Time::RealNow() + shownDelay;
    SoundManager::Instance()->PlayUiSound(AudioClipID::buying_product);
}

void PanelSuccessPurchased::PlayHide() {
    for (Entity* part : GetEntity().Children())  // the shade must not shrink, or its edges would be seen
        if (!(shade == Ref<Entity>(part))) Tween::Scale(part, Vec3(0), HIDE_SECONDS).With(Ease::InBack).OnRealTime();
    const Ref<Image> dark = shade ? shade->Get<Image>() : nullptr;
    const float full = dark ? dark->color.a : 0;
    const auto fade = [dark, full](float share) {
        if (dark) dark->color.a = full * (1 - share);
    };
    Tween::Share(this, HIDE_SECONDS, fade).OnRealTime().Then({this, [this] { Destroy(EntityRef()); }});
}

// ---- all of them ----

void PurchaseCards::ShowHeartsPurchase(const CardFace& face, int hearts) {
    const int waiting = Preferences::GetInt(GameController::HEARTS_DEFERRED_RECEIPT);
    Preferences::SetInt(GameController::HEARTS_DEFERRED_RECEIPT, waiting + hearts);
    Add({face, 0, hearts});
}

void PurchaseCards::Add(const Request& request) {
    queue.push_back(request);
    if (!isBusy) StartRoutine(ShowAll());
}

Routine PurchaseCards::ShowAll() {
    isBusy = true;
    AWAIT(NextFrame());  // the shop saves the order first
    while (!queue.empty()) {
        while (SceneManager2::IsPanelUp()) AWAIT(NextFrame());  // a purchase may be confirmed while a scene is loading
        const Request next = queue.front();
        queue.pop_front();
        AWAIT(ShowOne(next));
    }
    isBusy = false;
}

Routine PurchaseCards::ShowOne(Request request) {
    const Ref<WalletsManager> wallets = WalletsManager::Instance();
    if (request.flyCount > 0) wallets->SetWalletsAutoupdateStatus(CurrencyType::Ticket, false);
    const Ref<Entity> made = panel ? Clone(panel, EntityRef()) : nullptr;
    const Ref<PanelSuccessPurchased> card = made ? made->Get<PanelSuccessPurchased>() : nullptr;
    if (card) {
        made->SetActive(true);
        card->Show(request.face);
    } else {
        Log::Error(this, "There is no PanelSuccessPurchased!");
    }
    if (request.hearts > 0) {
        if (card && card->shade) card->shade->SetActive(false);  // so that the player can see the road behind the card
        OnHeartsShown();
        OpenRoad();
    }
    while (card && !card->WasShown()) AWAIT(NextFrame());

    const Ref<Entity> from = card ? card->Picture() : nullptr;
    if (request.hearts > 0) GiveHearts(request.hearts, from);
    if (request.flyCount > 0) {
        SoundManager::Instance()->PlayUiSound(AudioClipID::points_collect);
        const Ref<FlyingCoinsManager> flights = FlyingCoinsManager::Instance();
        // The counter of the window in front, if it has one.
        const Ref<Entity> counter = Interface::Find("WalletTickets");
        flights->Fly(request.flyCount, flights->flyingTicketTemplate, counter ? counter : flights->ticketsTarget,
                     from ? from : flights->center);
        while (FlyingCoins::Instance()->IsThereFlying()) AWAIT(NextFrame());
        wallets->SetWalletsAutoupdateStatus(CurrencyType::Ticket, true);
    }
    if (card) card->PlayHide();
    while (card) AWAIT(NextFrame());
    if (request.hearts > 0) OnHeartsDone();
}

void PurchaseCards::OpenRoad() {
    const bool isOver = GameController::Instance()->Progression()->IsLevelMax();
    UIManager::Instance()->ShowOverlay<Menu>(isOver, isOver ? "VavezeviEndless" : "VavezeviMenu");
}

void PurchaseCards::GiveHearts(int hearts, const Ref<Entity>& from) {
    GameController::Flight flight;
    flight.from = from;
    flight.target = Interface::Find("youAreHere");  // the player's place on the road, if that is open
    GameController::Instance()->AddScore(hearts, flight);
    const int waiting = Preferences::GetInt(GameController::HEARTS_DEFERRED_RECEIPT) - hearts;
    if (waiting > 0)
        Preferences::SetInt(GameController::HEARTS_DEFERRED_RECEIPT, waiting);
    else
        Preferences::Delete(GameController::HEARTS_DEFERRED_RECEIPT);
    SaveHolder::SaveService()->Save(true);  // saves the hearts together with the deleted note about them
}
