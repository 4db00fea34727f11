#include "game/Shop/IAP.h"

#include "game/Common/Utils.h"
#include "game/Shop/IAPService.h"
#include "game/Sound/SoundManager.h"

using Corvale::IAP::API;

REGISTER(IAP)

Corvale::IAP::ProductType IAP::ProductType() const { return API::GetProductType(iapProductName); }

void IAP::Buy() {
    SoundManager::Instance()->PlayUiSound(AudioClipID::button);
    IAPService::InitiatePurchase(Ref<IProduct>(this));
}

void IAP::Buyed() {
    if (ProductType() == Corvale::IAP::ProductType::NonConsumable) isBought = true;
    MyDebug::Log("[IAPS] Buyed " + Name(), this);
    Purchase();
}
