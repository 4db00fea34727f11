#include "game/Park/Visitors/DisplayNPCName.h"

#include <algorithm>

REGISTER(DisplayNPCName)
REGISTER(QR_Group)

static std::vector<const DisplayNPCName*> names;  // all names in the scene

void DisplayNPCName::OnEnabled() { AddOnce(names, this); }

void DisplayNPCName::OnDisabled() {
    std::erase(names, this);
    isSeen = false;
}

void DisplayNPCName::OnStart() {
    billboard->faceCamera = true;
    if (npc) billboard->target = npc->EntityRef();
}

void DisplayNPCName::OnFrame() {
    constexpr float GAP = 24;  // pixels between two names in a row, so that they do not read as one
    if (!npc) return;
    const std::string& name = npc->LocalizedName();
    if (name == prevName) return;
    lblName->text = prevName = name;
    Element& place = *lblName->Get<Element>();
    place.SetSize({lblName->PreferredSize(0).x + GAP, place.Size().y});
}

bool DisplayNPCName::CoversPlayer(const CameraView& eye) const {
    const Ref<CharacterBody> player = eye.follows ? eye.follows->Get<CharacterBody>() : nullptr;
    if (!player) return false;
    if (npc && npc->IsLookedThrough()) return true;  // its name would seem to be the player's
    const Vec3 feet = player->GetEntity().Position(), aside = eye.GetEntity().Right() * player->Radius();
    const Vec2 left(eye.ToScreen(feet - aside)), right(eye.ToScreen(feet + aside)),
        top(eye.ToScreen(feet + UP * player->Height()));
    return high.x > left.x && low.x < right.x && high.y > left.y && low.y < top.y;
}

bool DisplayNPCName::HasRoom() const {
    // A hidden name comes back only when there is some room to spare. Otherwise it would flicker, because characters
    // sway.
    const Vec2 spare = (high - low) * (isSeen ? 0.0f : 0.1f);
    return std::none_of(names.begin(), names.end(), [&](const DisplayNPCName* other) {
        return other->isSeen && other->distance < distance && glm::all(glm::lessThan(other->low, high + spare)) &&
               glm::all(glm::greaterThan(other->high, low - spare));
    });
}

void DisplayNPCName::OnLateFrame() {
    constexpr float FADES = 5;  // a second
    const Ref<CameraView> eye = CameraView::Main();
    if (!eye) return;
    billboard->OnLateFrame();  // once more: the park's camera has only turned since, and the name would be seen aslant
    distance = eye->ToScreen(GetEntity().Position()).z;
    if (distance > 0) {
        const Element& place = *lblName->Get<Element>();
        low = place.ToScreen(Vec2(0));
        high = place.ToScreen(place.Size());
    }
    isSeen = distance > 0 && !CoversPlayer(*eye) && HasRoom();
    if (npc) npc->isNameSeen = isSeen;
    opacity->alpha = MoveTowards(opacity->alpha, isSeen ? 1.0f : 0.0f, FADES * Time::Delta());
}

void QR_Group::OnFrame() {
    Vec3 sum(0);
    int count = 0;
    for (const Ref<Ravidoduz>& one : group)
        if (one) sum += one->GetEntity().Position(), ++count;
    GetEntity().SetPosition(count > 0 ? sum / float(count) : Vec3(0, -1000, 0));
}
