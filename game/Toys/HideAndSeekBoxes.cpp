#include "game/Toys/HideAndSeekBoxes.h"

#include "game/Common/CollectionExtensions.h"
#include "game/Items/HandsAnimationSettings.h"

REGISTER(HideAndSeekStartBox, InterfaceApplyItem)
REGISTER(HideAndSeekBoxes)

void HideAndSeekBoxes::OnCreated() {
    if (StartBox) StartBox->OnInteracted.Add(Callback<>(this, [this] { OnInteracted(); }));
}

Ref<Entity> HideAndSeekBoxes::GetStartBox() { return prevBox = StartBox ? StartBox->EntityRef() : Ref<Entity>(); }

Ref<Entity> HideAndSeekBoxes::GetRandomBox() {
    std::vector<Ref<Entity>> others = boxes;
    std::erase_if(others, [this](const Ref<Entity>& box) { return !box || box == prevBox; });
    return others.empty() ? prevBox : prevBox = CollectionExtensions::GetRandomItem(others);
}
