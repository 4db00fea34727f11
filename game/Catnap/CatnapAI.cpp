#include "game/Catnap/CatnapAI.h"

#include "services/master/analytics/Analytics.h"

REGISTER(PetCatnap, Pet)
REGISTER(CatnapAI, PetAI)

void CatnapAI::StartDeactivate() {
    Condition()->Deactivating = true;
    Leaving();
}

void ReportCatnap(const std::string& what) {
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities", {{"catnap", Node(what)}});
}
