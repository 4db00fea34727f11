#pragma once
// What the features of the game tell each other; the comment names the payload.

#include "engine/core/Reflect.h"

enum class GameEvents {
    OnDisabledDoorTry,           // Ref<LockableObject>
    OnPetNameChanged,            // std::string: the pet's id
    OnScoresClaimed,             // Ref<WishBox>
    OnInterstitialTrigger,       // std::string: the trigger's name
    OnForceInterstitialTrigger,  // std::string
    OnWrongItem,                 // Ref<Pet>
    OnItemTaked,                 // Ref<Item>
    OnItemThrown,                // Ref<Item>
    OnItemPutted,                // Ref<Item>
    OnInteract,                  // none
    OnNewPetAdded,               // Ref<Pet>
    OnPetsLoaded,                // std::vector<Ref<Pet>>
    OnNewDelivery,               // the delivery
    OnPetHitted,                 // Ref<Pet>
    OnMaxLevelReached,           // int: the highest level
    OnMenuClosed,                // std::string: the view's id
    PetArchived,                 // Ref<Pet>
    OnVavezeviClosed,            // none
    OnSwitchSceneMenu,           // Ref<Entity>
    OnSceneUnload,               // none
    NPCPlayEmoji,                // none
    PetUnArchived,               // Ref<Pet>
    OnPetSpawned,                // Ref<Pet>
};
DESCRIBE_ENUM(GameEvents, OnDisabledDoorTry, OnPetNameChanged, OnScoresClaimed, OnInterstitialTrigger,
              OnForceInterstitialTrigger, OnWrongItem, OnItemTaked, OnItemThrown, OnItemPutted, OnInteract,
              OnNewPetAdded, OnPetsLoaded, OnNewDelivery, OnPetHitted, OnMaxLevelReached, OnMenuClosed, PetArchived,
              OnVavezeviClosed, OnSwitchSceneMenu, OnSceneUnload, NPCPlayEmoji, PetUnArchived, OnPetSpawned)

/// The life of a wish. OnWishCreated carries the Ref<WishBehaviour>, the others the Ref<Wish>.
enum class WishEvents { OnWishCreated, OnWishActivated, OnWishSatisfied, OnWishFailed, OnWishRemoved, OnWishDone };
DESCRIBE_ENUM(WishEvents, OnWishCreated, OnWishActivated, OnWishSatisfied, OnWishFailed, OnWishRemoved, OnWishDone)

/// std::string: the decoration's or the upgrade's id.
enum class SceneDecorEvents { SceneDecorUnlocked, SceneDecorUpgraded };
DESCRIBE_ENUM(SceneDecorEvents, SceneDecorUnlocked, SceneDecorUpgraded)

/// Among the park's characters. DontMove carries a visitor that stood still too long, Like who likes whom.
enum class RavidoduzsEvents { DontMove, Like };
DESCRIBE_ENUM(RavidoduzsEvents, DontMove, Like)

namespace Purrwick::Scenarios {
/// bool: whether the naming window's keyboard is open.
enum class ScenarioEvents { OnKeyboardOpened };
DESCRIBE_ENUM(ScenarioEvents, OnKeyboardOpened)
}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::ScenarioEvents;
