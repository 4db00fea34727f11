#pragma once
#include "game/Wardrobe/WardrobeManager.h"

/// Shows what a character wears, and follows every change.
class WardrobeVisual : public Component {
public:
    /// From now on it shows what this one wears.
    void SetCharacter(const std::string& id, const std::string& characterClass);
    const std::string& CharacterClass() const { return characterClass; }

    /// As chosen, whatever was tried on.
    virtual void UpdateWardrobeItems();
    virtual void UpdateWardrobeItem(WardrobeItemType type);
    /// Tries something on; the choice stays.
    virtual void SetWardrobeItem(const WardrobeItem& item) = 0;
    virtual void RemoveWardrobeItem(WardrobeItemType type) = 0;
    virtual void SetItemsLayer(const std::string& layerName) = 0;

    void OnCreated() override;
    void OnDestroyed() override;

    // Set in the scene.
    bool hideInWardrobe = false;  // cannot be dressed by the player
    FIELDS(hideInWardrobe)

protected:
    /// Null where nobody of the character's class wears anything.
    const WardrobeOutfitData* Wearable() const;

private:
    void CharacterItemStatusHandler(std::string id, std::string itsClass, WardrobeItemType type, std::string itemId);
    void Show(WardrobeItemType type);

    std::string characterId, characterClass;
};

/// A character that the player can dress.
class IVisualDataProvider {
public:
    virtual ~IVisualDataProvider() = default;
    virtual Ref<::WardrobeVisual> WardrobeVisual() const = 0;
    /// Both name it in the wardrobe.
    virtual std::string CharacterId() const = 0;
    virtual std::string CharacterClass() const = 0;

    /// The player in the park; absent elsewhere. The park sets it.
    static inline Ref<IVisualDataProvider> parkPlayer;
};
