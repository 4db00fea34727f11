#include "game/Wardrobe/Looks/Outfit.h"

#include "engine/scene/Layers.h"

REGISTER(Outfit)
REGISTER(OutfitSystem)
REGISTER(OutfitHeightChange)
REGISTER(WardrobeRavidoduzVisual, WardrobeVisual)

// ---- one thing ----

void Outfit::SetOutfitId(const std::string& id) {
    ItemId = Name();
    GetEntity().name = ItemId + "_" + id;
}

void Outfit::OnStart() {
    if (const Ref<OutfitSystem> worn = GetInParents<OutfitSystem>()) worn->AttachSkinnedOutfit(this);
}

void Outfit::OnEnabled() {
    if (system) system->Refresh();
}

void Outfit::OnDisabled() {
    if (system && !Application::Quitting()) system->Refresh();
}

void Outfit::OnDestroyed() {
    if (pieces) Destroy(pieces);
}

// ---- all of them ----

namespace {

OutfitType PlaceOf(WardrobeItemType type) {
    switch (type) {
        case WardrobeItemType::RavidoduzMask: return OutfitType::Mask;
        case WardrobeItemType::RavidoduzPaws: return OutfitType::Gloves;
        case WardrobeItemType::RavidoduzTail: return OutfitType::Tail;
        case WardrobeItemType::Hat: return OutfitType::Head;
        default: return OutfitType::Top;
    }
}

}  // namespace

void OutfitSystem::OnCreated() {
    if (!CharacterBody) CharacterBody = GetInChildren<ModelRenderer>(true);
}

Ref<Outfit> OutfitSystem::Wear(const WardrobeItem& item) {
    const Ref<Entity> thing = Entity::New(item.Id, EntityRef());
    const Ref<Outfit> outfit = thing->Add<Outfit>();
    outfit->Type = PlaceOf(item.Type);
    outfit->model = item.Id;
    outfit->SetOutfitId(item.Id);
    AttachSkinnedOutfit(outfit);
    return outfit;
}

void OutfitSystem::AttachSkinnedOutfit(Ref<Outfit> outfit) {
    if (outfit->system) return;  // worn already
    Ref<Outfit>& place = Outfits[outfit->Type];
    if (place) Destroy(place->EntityRef());
    place = outfit;
    outfit->system = this;
    if (!outfit->model.empty()) outfit->pieces = PutOn(CharacterBody, outfit->model);
    if (CharacterBody) SetSkin(CharacterBody->coat);
    Refresh();
}

Ref<Outfit> OutfitSystem::Worn(OutfitType type) const {
    const auto found = Outfits.find(type);
    return found == Outfits.end() ? nullptr : found->second;
}

void OutfitSystem::SetSkin(const std::string& colors) {
    if (!CharacterBody) return;
    CharacterBody->SetCoat(colors);
    for (const auto& [type, outfit] : Outfits)
        if (outfit && outfit->pieces)
            outfit->pieces->VisitChildren<ModelRenderer>(true, [&](ModelRenderer& piece) { piece.SetCoat(colors); });
}

std::optional<Mat4> OutfitSystem::GetBone(std::string_view name) const {
    const int node = CharacterBody ? CharacterBody->FindNode(name) : -1;
    return node < 0 ? std::nullopt : std::optional(CharacterBody->NodeMatrix(node));
}

void OutfitSystem::Refresh() {
    std::vector<std::string> worn;
    for (const auto& [type, outfit] : Outfits) {
        if (!outfit) continue;
        const bool isOn = outfit->Enabled() && outfit->GetEntity().ActiveSelf();
        if (outfit->pieces) outfit->pieces->SetActive(isOn);
        if (isOn) worn.push_back(outfit->model);
    }
    covered.Update(CharacterBody, worn);
}

void OutfitHeightChange::OnStart() {
    const Ref<OutfitSystem> character = GetInParents<OutfitSystem>();
    if (!character) return;
    const Vec3 place = character->GetEntity().Position();
    character->GetEntity().SetPosition({place.x, HeightOffset, place.z});
}

// ---- by the wardrobe ----

void WardrobeRavidoduzVisual::OnCreated() {
    WardrobeVisual::OnCreated();
    if (!outfitSystem) outfitSystem = Get<OutfitSystem>();
}

void WardrobeRavidoduzVisual::UpdateWardrobeItems() {
    if (isLoadFromWardrobeManager) WardrobeVisual::UpdateWardrobeItems();
}

void WardrobeRavidoduzVisual::SetWardrobeItem(const WardrobeItem& item) {
    if (!outfitSystem) return;
    const Ref<Outfit> worn = outfitSystem->Worn(PlaceOf(item.Type));
    if (!worn || worn->model != item.Id)
        outfitSystem->Wear(item);
    else
        worn->GetEntity().SetActive(true);
}

void WardrobeRavidoduzVisual::RemoveWardrobeItem(WardrobeItemType type) {
    const Ref<Outfit> worn = outfitSystem ? outfitSystem->Worn(PlaceOf(type)) : nullptr;
    if (!worn) return;
    worn->GetEntity().SetActive(false);
    // Needed while the whole character is disabled, because `Outfit` does not report its change then.
    outfitSystem->Refresh();
}

void WardrobeRavidoduzVisual::SetItemsLayer(const std::string& layerName) {
    if (outfitSystem && outfitSystem->CharacterBody)
        for (Entity* thing : outfitSystem->CharacterBody->GetEntity().Children())
            thing->SetLayerDeep(Layers::Index(layerName));
}
