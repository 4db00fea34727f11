#include "game/Pets/Pet.h"

#include <algorithm>

#include "engine/platform/Translations.h"
#include "game/Common/StringConstants.h"
#include "game/Common/Utils.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetFur.h"
#include "game/Pets/PetNames.h"
#include "game/Saving/SaveHolder.h"

REGISTER(PetStatus)
REGISTER(DefaultPetStatus, PetStatus)
REGISTER(PregnantPetStatus, PetStatus)
REGISTER(ChildCarePetStatus, PetStatus)
REGISTER(Pet, Character)
REGISTER(PetFur)

// ---- status ----

std::string PetStatus::GetInfo() const { return Translations::Get(infoLocalizationId, infoLocalizationId); }

void PetStatus::Load(const std::string& savePrefix) {
    const std::string key = savePrefix + "_" + saveId;
    if (!SaveHolder::SaveService()->HasKey(key)) return;
    const Node saved = ParseJson(SaveHolder::SaveService()->GetString(key, ""));
    infoLocalizationId = saved["infoLocalizationId"].AsString(infoLocalizationId);
    saveId = saved["saveId"].AsString(saveId);
}

void PetStatus::Save(const std::string& savePrefix) const {
    Node record = Node::Map();
    record.Set("infoLocalizationId", infoLocalizationId);
    record.Set("saveId", saveId);
    SaveHolder::SaveService()->SetString(savePrefix + "_" + saveId, record.ToText());
}

// ---- pet ----

std::string Pet::StatusKey() const { return std::string(StringConstants::PET_STATUS_INDEX) + "_" + id; }
std::string Pet::StatusDataKey() const { return std::string(StringConstants::PET_STATUS_DATA) + "_" + id; }
static std::string KittenAboutKey(const std::string& petId) { return "PetHasKittenAbout_" + petId; }

void Pet::OnCreated() {
    if (statuses.empty())
        for (const Ref<PetStatus>& one : GetAll<PetStatus>()) statuses.push_back(one);
    if (!body) body = GetInChildren<ModelRenderer>(true);
    if (!dirty) dirty = Get<DirtyScript>();
    if (!_fxController) _fxController = Get<CharacterFXController>();
}

void Pet::Initialize(const std::string& newId) {
    id = newId;
    SetStatus<DefaultPetStatus>();
    LoadStatus();
    SaveHolder::SaveService()->OnBeforeSave.Add(this, &Pet::SaveStatus);
}

void Pet::SetStatus(Ref<PetStatus> newStatus) {
    status = newStatus;
    if (status) status->Init(id);
}

void Pet::LoadStatus() {
    hasKittenAbout = SaveHolder::SaveService()->GetInt(KittenAboutKey(id), 0) != 0;
    int index = SaveHolder::SaveService()->GetInt(StatusKey(), 0);
    MyDebug::Log(Format("Status index: {0}", index), this);
    if (index < 0 || index >= int(statuses.size())) index = 0;  // a damaged save
    if (statuses.empty()) return;
    SetStatus(statuses[size_t(index)]);
    status->Load(StatusDataKey());
}

void Pet::SaveStatus() {
    SaveHolder::SaveService()->SetInt(KittenAboutKey(id), hasKittenAbout);
    const auto present = std::find(statuses.begin(), statuses.end(), status);
    if (present == statuses.end()) return;
    SaveHolder::SaveService()->SetInt(StatusKey(), int(present - statuses.begin()));
    status->Save(StatusDataKey());
}

void Pet::OnDestroyed() {
    if (!id.empty() && SaveHolder::SaveService()) {
        SaveStatus();  // saves for the last time, because another pet may get this id soon
        SaveHolder::SaveService()->OnBeforeSave.RemoveAll(this, &Pet::SaveStatus);
    }
    Character::OnDestroyed();
}

bool Pet::AllowsTaking() const {
    if (status && !dynamic_cast<DefaultPetStatus*>(status.Get())) return false;
    // A newborn kitten stays in the maternity box until the box lets it out.
    const Ref<PetAI> mind = IsKitten ? Get<PetAI>() : nullptr;
    return !mind || !mind->HasBehavior<KittenLayingBehaviour>();
}

std::string Pet::LocalizedName() const { return PetNames::GivenName(id, SkinID()); }
void Pet::UpdateNameOnScene() {
    const std::string called = LocalizedName();
    GetEntity().name = called.empty() ? SkinID() : called;
}

// ---- looks ----

void Pet::SetInvisible() {
    prevFurValue = fur && fur->ActiveSelf();
    if (body) body->SetEnabled(false);
    if (fur) fur->SetActive(false);
    if (const Ref<IWardrobePetVisual> clothes = WardrobePetVisual()) clothes->SetInvisible();
}

void Pet::SetVisible() {
    if (body) body->SetEnabled(true);
    if (fur) fur->SetActive(prevFurValue);
    if (const Ref<IWardrobePetVisual> clothes = WardrobePetVisual()) clothes->SetVisible();
}

void Pet::SetPetActiveStatus(bool active) {
    GetEntity().SetActive(active);
    if (!active) wishesQueue.clear();
}
