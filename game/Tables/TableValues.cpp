#include "game/Tables/TableValues.h"

REGISTER(StringIntData)
REGISTER(StringStringData)
REGISTER(StringIntDatabase)
REGISTER(StringStringDatabase)
REGISTER(WishesDatabase)
REGISTER(DisplayTableValue)

void StringIntData::SetupTemplate() {
    using Reader = IParametersReader<int>;
    Entity* entity = dynamic_cast<Entity*>(parametersReader.Get());
    const Ref<Reader> component = entity ? entity->Get<Reader>() : nullptr;
    if (Reader* reader = component ? component.Get() : dynamic_cast<Reader*>(parametersReader.Get()))
        reader->SetData(header, idKey, valKey, id, val);
}

void StringStringData::SetupTemplate() {
    if (auto* reader = dynamic_cast<IParametersReader<std::string>*>(parametersReader.Get()))
        reader->SetData(header, idKey, valKey, id, val);
}
