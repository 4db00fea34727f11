#pragma once
#include <map>

#include "general/AutoReferences/IContext.h"
#include "general/SelfInstancingService.h"

namespace Module::General::AutoReferences {

/// Fills all members that the contexts name with the objects that the contexts offer. A reference gets the first object
/// that is offered as its type, and a list gets all of them. When nothing is offered any more, the member is emptied.
class AutoReferencesManager final : public SelfInstancingService {
public:
    bool ShouldBeCreatedFromTemplate() const override { return true; }
    void Initialize() override;

private:
    void AddContext(Ref<IContext> context);
    void RemoveContext(Ref<IContext> context);
    void Register(IContext& context);
    void FillAll();
    bool Fill(Object& target, const Field& field);

    std::map<std::type_index, std::vector<Ref<Object>>> sourcesDictionary;
    std::vector<TargetData> targetsDictionary;  // in the order in which they came
};

}  // namespace Module::General::AutoReferences
