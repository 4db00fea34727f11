#pragma once
#include <map>

#include "general/AutoReferences/IContext.h"
#include "general/SelfInstancingService.h"

namespace Module::General::AutoReferences {

/// Fills all members that the contexts name, from all sources that they offer: a reference gets the first that was
/// offered as its type, a list gets all of them, and members for which nothing is offered any more are emptied.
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
