#include "game/Wardrobe/WardrobeManager.h"

#include "game/Common/StringConstants.h"
#include "game/Common/Utils.h"
#include "game/Saving/Saved.h"

REGISTER(WardrobeManager)

namespace {

/// The last part of the key under which this type's item is saved.
std::string SlotKey(WardrobeItemType type) {
    switch (type) {
        case WardrobeItemType::Hat: return "hatId";
        case WardrobeItemType::Collar: return "collarId";
        case WardrobeItemType::RavidoduzMask: return "playerRavidoduzMaskId";
        case WardrobeItemType::RavidoduzPaws: return "playerRavidoduzPawsId";
        case WardrobeItemType::RavidoduzTail: return "playerRavidoduzTailId";
        case WardrobeItemType::RavidoduzCollar: return "playerRavidoduzCollarId";
        case WardrobeItemType::None: break;
    }
    return "";
}

Saved<std::string> WornItem(const std::string& characterId, WardrobeItemType type) {
    return {characterId + SlotKey(type)};
}
Saved<int> SeenMark(const std::string& itemId, const char* key) { return {itemId + key}; }

}  // namespace

void WardrobeManager::Check(ContentCheck& check) const {
    check.Needs(itemsDatabaseWithoutRavidoduzs, "itemsDatabaseWithoutRavidoduzs");
    if (!itemsDatabaseWithoutRavidoduzs) return;
    for (const WardrobeOutfitData& outfit : wardrobeOutfits)
        for (const auto& [type, id] : outfit.wardrobeDefaultItemKeys) {
            const WardrobeItem* item = itemsDatabaseWithoutRavidoduzs->TryGetInfo(id);
            check.That(item && item->Type == type && outfit.CanWear(type),
                       outfit.characterClass + " cannot wear '" + id + "' as " + EnumName(type));
        }
}

Routine WardrobeManager::InitializeAsync() {
    InitializeInstance();
    if (!itemsDatabaseWithoutRavidoduzs) co_return;
    for (const WardrobeItem* item : itemsDatabaseWithoutRavidoduzs->Items()) {
        if (!item || item->Type == WardrobeItemType::None) {
            MyDebug::LogError("wardrobe item empty", this);
            continue;
        }
        const std::string saved =
            Saved<std::string>(item->Id + StringConstants::STATUS_KEY, EnumName(item->DefaultStatus)).Get();
        wardrobeItemsStatus.Set(item->Id, EnumValue<WardrobeItemStatus>(saved).value_or(WardrobeItemStatus::None));
    }
    isInitialized = true;
}

bool WardrobeManager::IsReady() const {
    if (!isInitialized) MyDebug::LogError("WardrobeManager not init!", this);
    return isInitialized;
}

// ---- what there is ----

const WardrobeItem* WardrobeManager::TryGetWardrobeItem(const std::string& itemId) const {
    return itemsDatabaseWithoutRavidoduzs ? itemsDatabaseWithoutRavidoduzs->TryGetInfo(itemId) : nullptr;
}

std::vector<const WardrobeItem*> WardrobeManager::GetItemsByStatus(WardrobeItemStatus wanted) const {
    std::vector<const WardrobeItem*> items;
    for (const auto& [id, status] : wardrobeItemsStatus)
        if (const WardrobeItem* item = status == wanted ? TryGetWardrobeItem(id) : nullptr) items.push_back(item);
    return items;
}

std::vector<const WardrobeItem*> WardrobeManager::GetItemsByType(WardrobeItemType type) const {
    return itemsDatabaseWithoutRavidoduzs ? itemsDatabaseWithoutRavidoduzs->GetItemsByType(type)
                                          : std::vector<const WardrobeItem*>();
}

const WardrobeItem* WardrobeManager::GetRandomWardrobeItem(WardrobeItemType type) const {
    if (!IsReady()) return nullptr;
    const std::vector<const WardrobeItem*> items = GetItemsByType(type);
    return items.empty() ? nullptr : items[size_t(Random::Range(0, int(items.size())))];
}

// ---- what is won ----

WardrobeItemStatus WardrobeManager::GetWardrobeItemStatus(const std::string& itemId) const {
    const WardrobeItemStatus* status = wardrobeItemsStatus.Find(itemId);
    return status ? *status : WardrobeItemStatus::None;
}

void WardrobeManager::SetItemStatus(const std::string& itemId, WardrobeItemStatus status) {
    if (itemId.empty()) return MyDebug::LogError("Item id is null", this);
    wardrobeItemsStatus.Set(itemId, status);
    Saved<WardrobeItemStatus>(itemId + StringConstants::STATUS_KEY).Set(status);
    if (status == WardrobeItemStatus::Opened) onItemOpened(itemId);
}

// ---- what is worn ----

const WardrobeOutfitData* WardrobeManager::GetOutfitByCharacterClass(const std::string& characterClass) const {
    const WardrobeOutfitData* outfit =
        FindFirst(wardrobeOutfits, [&](const WardrobeOutfitData& one) { return one.characterClass == characterClass; });
    if (!outfit) MyDebug::LogError("Can't find outfit for class " + characterClass + "!", this);
    return outfit;
}

WardrobeManagerData WardrobeManager::GetWardrobeManagerData(const std::string& characterId,
                                                            const std::string& characterClass) const {
    WardrobeManagerData worn;
    if (const WardrobeOutfitData* outfit = GetOutfitByCharacterClass(characterClass))
        for (const WardrobeItemType type : outfit->wardrobeItemTypes)
            worn.ItemKey[type] = WornItem(characterId, type).Get();
    return worn;
}

void WardrobeManager::SetCharacterEquippedItem(const std::string& characterId, const std::string& characterClass,
                                               const std::string& itemId) {
    if (!IsReady()) return;
    if (Trim(itemId).empty()) return MyDebug::LogError("itemId is null!", this);
    const WardrobeItem* item = TryGetWardrobeItem(itemId);
    if (!item) return MyDebug::LogError("No WardrobeItem with id " + itemId + "!", this);
    if (!GetOutfitByCharacterClass(characterClass)) return;
    const WardrobeItemStatus* status = wardrobeItemsStatus.Find(itemId);
    if (status && *status != WardrobeItemStatus::Opened)
        return MyDebug::LogError(
            Format("{0} Item {1} is locked, but you try to equip it.", EnumName(item->Type), itemId), this);
    WornItem(characterId, item->Type).Set(itemId);
    onCharacterItemStatusChanged(characterId, characterClass, item->Type, itemId);
}

void WardrobeManager::RemoveEquippedCharacterItem(const std::string& characterId, const std::string& characterClass,
                                                  WardrobeItemType type) {
    if (!IsReady()) return;
    const WardrobeOutfitData* outfit = GetOutfitByCharacterClass(characterClass);
    if (!outfit) return;
    if (!outfit->CanWear(type))
        return MyDebug::LogError(
            Format("Pet class {0} not wearing {1}, but you try to remove it!", characterClass, EnumName(type)), this);
    WornItem(characterId, type).Set("");
    onCharacterItemStatusChanged(characterId, characterClass, type, "");
}

const WardrobeItem* WardrobeManager::GetCharacterWardrobeItem(const std::string& characterId,
                                                              const std::string& characterClass,
                                                              WardrobeItemType type) const {
    if (!IsReady()) return nullptr;
    const WardrobeOutfitData* outfit = GetOutfitByCharacterClass(characterClass);
    if (!outfit) return nullptr;
    if (!outfit->CanWear(type)) {
        MyDebug::LogError(
            Format("Pet class {0} not wearing {1}, but you try to get it!", characterClass, EnumName(type)), this);
        return nullptr;
    }
    std::string itemId = WornItem(characterId, type).Get();
    if (Trim(itemId).empty()) outfit->wardrobeDefaultItemKeys.TryGetValue(type, itemId);
    return itemId.empty() ? nullptr : TryGetWardrobeItem(itemId);
}

// ---- what is new ----

bool WardrobeManager::IsItemSeen(const std::string& itemId) const {
    return SeenMark(itemId, StringConstants::ITEM_SEEN_KEY).Get() > 0;
}
void WardrobeManager::SetItemSeen(const std::string& itemId) { MarkSeen(itemId, StringConstants::ITEM_SEEN_KEY); }
bool WardrobeManager::IsItemSeenFirstTime(const std::string& itemId) const {
    return SeenMark(itemId, StringConstants::KEY_FIRST_SHOW).Get() > 0;
}
void WardrobeManager::SetSeenFirstTime(const std::string& itemId) { MarkSeen(itemId, StringConstants::KEY_FIRST_SHOW); }

void WardrobeManager::MarkSeen(const std::string& itemId, const char* key) {
    const Saved<int> mark = SeenMark(itemId, key);
    if (mark.Get() > 0) return;
    mark.Set(1);
    onItemSaw(itemId);
}

bool WardrobeManager::HasNotSeenMark(WardrobeItemType type) const {
    for (const auto& [id, status] : wardrobeItemsStatus) {
        const WardrobeItem* item = TryGetWardrobeItem(id);
        if (!item) {
            MyDebug::LogError("Can't get WardrobeItem with id " + id + "!", this);
            continue;
        }
        if (type != WardrobeItemType::None && item->Type != type) continue;
        if (status == WardrobeItemStatus::Opened && !IsItemSeen(id)) return true;
        if (status == WardrobeItemStatus::LockedByAd && !IsItemSeenFirstTime(id)) return true;
    }
    return false;
}
