#pragma once
#include <map>

#include "general/SelfInstancingService.h"
#include "general/SerializablePair.h"
#include "general/Tooltips/Tooltip.h"

namespace Module::General::Tooltips {

/// The templates of tooltips, by name.
class TooltipsSettings final : public ScriptableSingleton<TooltipsSettings> {
public:
    static constexpr const char* DEFAULT_TEMPLATE_ID = "default";

    /// The template of that name. If there is none, the default one; null when that is also missing.
    Ref<Tooltip> GetTemplate(const std::string& id);
    bool TryGetTemplate(const std::string& id, Ref<Tooltip>& original);

    std::vector<Utils::SerializablePair<std::string, Ref<Entity>>> templates{{DEFAULT_TEMPLATE_ID, nullptr}};
    FIELDS(templates)

private:
    std::map<std::string, Ref<Tooltip>> cache;
};

class Tooltips final : public ServiceSingleton<Tooltips> {
public:
    /// Shows a tooltip and returns it. The caller must destroy it; nothing else does. Null when something is missing.
    static Ref<Tooltip> ShowTooltip(const std::string& text, Ref<Element> target, Vec2 pivot,
                                    const std::string& look = TooltipsSettings::DEFAULT_TEMPLATE_ID);
    static Ref<Tooltip> ShowTooltip(const std::string& text, Ref<Element> target, Orientation side,
                                    const std::string& look = TooltipsSettings::DEFAULT_TEMPLATE_ID) {
        return ShowTooltip(text, target, OrientationToPivot(side), look);
    }
    /// Sets the entity below which new tooltips are put.
    static void SetParent(Ref<Entity> parent);

private:
    Ref<Entity> tooltipParentContainer;
};

/// Makes its entity the parent of the scene's tooltips.
class TooltipHandler final : public Component {
public:
    void OnCreated() override { Tooltips::SetParent(tooltipParentContainer); }

    Ref<Entity> tooltipParentContainer;
    FIELDS(tooltipParentContainer)
};

}  // namespace Module::General::Tooltips
