#include "game/Bootstrap/AbTestVarioqubLoader.h"

#include "engine/platform/Preferences.h"

REGISTER(Game::Scripts::Managers::ABTest::AbTestVarioqubLoader)

bool AbTestVarioqubLoader::IsReady() const {
    return !isAbTestLoadingEnabled || Preferences::GetInt("VarioqubFetchedFirstTime") == 1;
}
