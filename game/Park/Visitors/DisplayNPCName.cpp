#include "game/Park/Visitors/DisplayNPCName.h"

REGISTER(DisplayNPCName)
REGISTER(QR_Group)

void DisplayNPCName::OnStart() {
    billboard->faceCamera = true;
    if (npc) billboard->target = npc->EntityRef();
}

void DisplayNPCName::OnFrame() {
    if (!npc) return;
    const std::string& name = npc->LocalizedName();
    if (name != prevName) lblName->text = prevName = name;
}

void QR_Group::OnFrame() {
    Vec3 sum(0);
    int count = 0;
    for (const Ref<Ravidoduz>& one : group)
        if (one) sum += one->GetEntity().Position(), ++count;
    GetEntity().SetPosition(count > 0 ? sum / float(count) : Vec3(0, -1000, 0));
}
