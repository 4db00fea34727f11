#pragma once
// The global events of the game. The comment behind each is its argument.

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

/// Events about wishes. The argument of `OnWishCreated` is the `Ref<WishBehaviour>`, that of the others the
/// `Ref<Wish>`.
enum class WishEvents { OnWishCreated, OnWishActivated, OnWishSatisfied, OnWishFailed, OnWishRemoved, OnWishDone };
DESCRIBE_ENUM(WishEvents, OnWishCreated, OnWishActivated, OnWishSatisfied, OnWishFailed, OnWishRemoved, OnWishDone)

/// Events about decorations of the house. std::string: the id of the decoration or of the upgrade.
enum class SceneDecorEvents { SceneDecorUnlocked, SceneDecorUpgraded };
DESCRIBE_ENUM(SceneDecorEvents, SceneDecorUnlocked, SceneDecorUpgraded)

/// Events about the park's characters. `DontMove` passes a visitor that has stood still for too long, `Like` who likes
/// whom.
enum class RavidoduzsEvents { DontMove, Like };
DESCRIBE_ENUM(RavidoduzsEvents, DontMove, Like)

namespace Purrwick::Scenarios {
/// bool: whether the naming window's keyboard is open.
enum class ScenarioEvents { OnKeyboardOpened };
DESCRIBE_ENUM(ScenarioEvents, OnKeyboardOpened)
}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::ScenarioEvents;
