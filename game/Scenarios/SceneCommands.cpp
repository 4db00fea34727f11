// Commands that show, hide, move and create things, and play cutscenes.
#include "engine/animation/Animator.h"
#include "game/Common/SceneObject.h"
#include "game/Common/SimplePool.h"
#include "game/Common/Utils.h"
#include "game/Doors/Door.h"
#include "game/Player/FirstPersonController.h"
#include "game/Scenarios/Providers.h"
#include "game/Scenarios/ScenariosManager.h"

namespace Purrwick::Scenarios {

void SetObjects(const std::vector<std::string>& ids, bool isActive) {
    for (const std::string& id : ids)
        if (const Ref<Entity> thing = SceneObject::Find<Entity>(id)) thing->SetActive(isActive);
}

class ShowSceneObjectsCommand final : public Command {
public:
    void Execute() override { SetObjects(ids, true); }
    std::vector<std::string> ids;
    FIELDS(ids)
};
class HideSceneObjectsCommand final : public Command {
public:
    void Execute() override { SetObjects(ids, false); }
    std::vector<std::string> ids;
    FIELDS(ids)
};

/// Shows things one after another, each with an effect.
class AppearSceneObjectsCommand final : public Command {
public:
    void Prepare() override { SimplePool::Instance()->Reserve(vfxTemplate, int(ids.size())); }
    void Execute() override { ScenariosManager::Instance()->StartRoutine(Appear()); }
    std::vector<std::string> ids;
    Ref<Entity> vfxTemplate;
    float delay = 0;  // seconds between two things
    FIELDS(ids, vfxTemplate, delay)

private:
    Routine Appear() {
        std::vector<Ref<Entity>> effects;
        for (const std::string& id : ids) {
            if (const Ref<Entity> thing = SceneObject::Find<Entity>(id)) {
                thing->SetActive(true);
                if (const Ref<Entity> effect = SimplePool::Instance()->GetObject(vfxTemplate)) {
                    effect->SetParent(thing, false);
                    effect->SetLocalPosition(Vec3(0));
                    effect->SetLocalRotation(NO_TURN);
                    effects.push_back(effect);
                }
            }
            AWAIT(Seconds(delay));
        }
        AWAIT(Seconds(2));
        for (const Ref<Entity>& effect : effects)
            if (effect) SimplePool::Instance()->ReturnObject(effect);
        AWAIT(NextFrame());
    }
};

class DestroyObjectCommand final : public Command {
public:
    void Execute() override { Destroy(SceneObject::Find<Entity>(id)); }
    std::string id;
    FIELDS(id)
};

class SetObjectActiveCommand final : public Command {
public:
    void Execute() override {
        if (const Ref<Entity> thing = interactableProvider->GetInteractable()) thing->SetActive(isActive);
    }
    bool isActive = false;
    Ref<InteractableProvider> interactableProvider;
    FIELDS(isActive, interactableProvider)
};

class SetSceneObjectEnabled final : public Command {
public:
    void Execute() override {
        const Ref<Entity> thing = SceneObject::Find<Entity>(id);
        const Ref<Component> part = thing ? nullptr : SceneObject::Find<Component>(id);
        if (thing) thing->SetActive(isEnabled);
        if (part) part->GetEntity().SetActive(isEnabled);
    }
    std::string id;
    bool isEnabled = false;
    FIELDS(id, isEnabled)
};

class SetDoorInteractable final : public Command {
public:
    void Execute() override {
        if (const Ref<Door> door = SceneObject::Find<Door>(id)) door->isInteractable = isInteractable;
    }
    std::string id;
    bool isInteractable = false;
    FIELDS(id, isInteractable)
};

/// Gives a copy an id, so that later steps can find it.
void RegisterAs(const Ref<Entity>& copy, const std::string& sceneId) {
    const Ref<SceneObject> entry = copy->Add<SceneObject>();
    entry->id = sceneId;
    entry->obj = copy;
}

class SpawnObjectCommand final : public Command {
public:
    void Execute() override {
        if (objectToSpawn) RegisterAs(Clone(objectToSpawn, Vec3(0), NO_TURN), sceneId);
    }
    Ref<Entity> objectToSpawn;
    std::string sceneId;
    FIELDS(objectToSpawn, sceneId)
};

class PlayVFXOnObjectCommand final : public Command {
public:
    void Execute() override {
        const Ref<Entity> thing = interactableProvider->GetInteractable();
        if (!thing || !vfxTemplate) return;
        const Ref<Entity> effect = Clone(vfxTemplate, thing);
        effect->SetLocalEuler(localRotation);
        RegisterAs(effect, sceneId);
    }
    Ref<Entity> vfxTemplate;
    Ref<InteractableProvider> interactableProvider;
    Vec3 localRotation{0};  // degrees
    std::string sceneId;
    FIELDS(vfxTemplate, interactableProvider, localRotation, sceneId)
};

class WarpPlayerCommand final : public Command {
public:
    void Execute() override {
        if (const Ref<Entity> player = SceneObject::Find<Entity>("Player"))
            player->SetPlace(position, FromEuler(rotation));
    }
    Vec3 position{0}, rotation{0};
    FIELDS(position, rotation)
};

// ---- cutscenes ----

void SetCutsceneSpeed(const std::string& id, float speed) {
    const Ref<Cutscene> cutscene = SceneObject::Find<Cutscene>(id);
    if (const Ref<Animator> player = cutscene ? cutscene->Get<Animator>() : nullptr) player->speed = speed;
}
class PlayCutsceneCommand final : public Command {
public:
    void Execute() override {
        const Ref<Cutscene> cutscene = SceneObject::Find<Cutscene>(id);
        const Ref<Animator> player = cutscene ? cutscene->Get<Animator>() : nullptr;
        if (!player) return;
        player->speed = 1;
        player->PlayClip(player->clip);
    }
    std::string id;
    FIELDS(id)
};
class PauseCutsceneCommand final : public Command {
public:
    void Execute() override { SetCutsceneSpeed(id, 0); }
    std::string id;
    FIELDS(id)
};
class ResumeCutsceneCommand final : public Command {
public:
    void Execute() override { SetCutsceneSpeed(id, 1); }
    std::string id;
    FIELDS(id)
};
class PauseGameCommand final : public Command {
public:
    void Execute() override { Time::SetScale(value ? 0.0f : 1.0f); }
    bool value = false;
    FIELDS(value)
};

}  // namespace Purrwick::Scenarios

#define SCENE_COMMAND(name) REGISTER(Purrwick::Scenarios::name, Purrwick::Scenarios::Command)
SCENE_COMMAND(ShowSceneObjectsCommand)
SCENE_COMMAND(HideSceneObjectsCommand)
SCENE_COMMAND(AppearSceneObjectsCommand)
SCENE_COMMAND(DestroyObjectCommand)
SCENE_COMMAND(SetObjectActiveCommand)
SCENE_COMMAND(SetSceneObjectEnabled)
SCENE_COMMAND(SetDoorInteractable)
SCENE_COMMAND(SpawnObjectCommand)
SCENE_COMMAND(PlayVFXOnObjectCommand)
SCENE_COMMAND(WarpPlayerCommand)
SCENE_COMMAND(PlayCutsceneCommand)
SCENE_COMMAND(PauseCutsceneCommand)
SCENE_COMMAND(ResumeCutsceneCommand)
SCENE_COMMAND(PauseGameCommand)
