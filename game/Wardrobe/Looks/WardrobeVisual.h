#pragma once
#include "game/Wardrobe/WardrobeManager.h"

/// Shows what a character wears, and follows every change.
class WardrobeVisual : public Component {
public:
    /// Sets the character whose clothes are shown.
    void SetCharacter(const std::string& id, const std::string& characterClass);
    const std::string& CharacterClass() const { return characterClass; }

    /// Shows what was chosen, and removes what was only tried on.
    virtual void UpdateWardrobeItems();
    virtual void UpdateWardrobeItem(WardrobeItemType type);
    /// Shows an item without saving it as chosen.
    virtual void SetWardrobeItem(const WardrobeItem& item) = 0;
    virtual void RemoveWardrobeItem(WardrobeItemType type) = 0;
    virtual void SetItemsLayer(const std::string& layerName) = 0;

    void OnCreated() override;
    void OnDestroyed() override;

    // Set in the scene.
    bool hideInWardrobe = false;  // the player cannot dress this character
    FIELDS(hideInWardrobe)

protected:
    /// Null when characters of this class cannot wear anything.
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
    /// These two name the character in the wardrobe.
    virtual std::string CharacterId() const = 0;
    virtual std::string CharacterClass() const = 0;

    /// The player in the park. Set by the park; null elsewhere.
    static inline Ref<IVisualDataProvider> parkPlayer;
};
