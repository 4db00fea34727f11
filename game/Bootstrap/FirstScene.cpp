#include "game/Bootstrap/FirstScene.h"

#include "game/Bootstrap/SceneManager2.h"
#include "game/Scenes/SceneIndex.h"
#include "services/iap/Api.h"

REGISTER(FirstScene)

void FirstScene::OnStart() {
    Corvale::IAP::API::SetForceYookassa(false);
    Corvale::IAP::API::SetYookassaEnabled(false);

    saveHolder = Entity::New("SaveHolder")->Add<SaveHolder>();
    saveHolder->Init();

    SceneManager2::Instance()->LoadScene(SceneIndex::CORE, {.isAlone = true, .readyController = readyController});
}
