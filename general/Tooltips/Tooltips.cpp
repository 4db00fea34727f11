/*
 * Finds a tooltip template by name, clones it and sets the clone up beside its target.
 * TooltipsSettings looks the template up and remembers it, and Tooltips makes the clone below the
 * parent that a TooltipHandler has given to the service. Failures are logged and give null.
 */
#include "general/Tooltips/Tooltips.h"

REGISTER(Module::General::Tooltips::TooltipsSettings)
REGISTER(Module::General::Tooltips::Tooltips, Module::General::SelfInstancingService)
REGISTER(Module::General::Tooltips::TooltipHandler)

namespace Module::General::Tooltips {

Ref<Tooltip> TooltipsSettings::GetTemplate(const std::string& id) {
    Ref<Tooltip> found;
    // A failed first search leaves found null, and the second then tries the default name.
    return TryGetTemplate(id, found) || TryGetTemplate(DEFAULT_TEMPLATE_ID, found) ? found : nullptr;
}

bool TooltipsSettings::TryGetTemplate(const std::string& id, Ref<Tooltip>& original) {
    // An unknown name gets a null entry, which doesn't count as known, so the list is searched
    // again the next time.
    Ref<Tooltip>& known = cache[id];
    if (!known) {
        const auto* entry = FindFirst(templates, [&](const auto& pair) { return pair.key == id; });
        known = entry && entry->value ? entry->value->Get<Tooltip>() : nullptr;
    }
    original = known;
    return bool(known);
}

Ref<Tooltip> Tooltips::ShowTooltip(const std::string& text, Ref<Element> target, Vec2 pivot, const std::string& look) {
    if (!target) {
        Log::Error("You didn't set target for tooltip!");
        return nullptr;
    }
    const Ref<Tooltip> original = TooltipsSettings::Instance()->GetTemplate(look);
    if (!original) {
        Log::Error("You don't have neither templates \"" + look +
                   "\" or default. Do it in <b>TooltipsSettings</b> at <i>Resources/TooltipsSettings</i>");
        return nullptr;
    }
    const Ref<Tooltips> service = Instance();
    const Ref<Tooltip> tooltip = CloneOf(original, service ? service->tooltipParentContainer : nullptr);
    tooltip->SetText(text);
    // Needs the element that Prepare() fetches, so the clone's OnCreated() must have run by now. A
    // wrong pivot is only logged: the tooltip is still shown, with the pivot it had.
    tooltip->SetPivot(pivot);
    tooltip->SetTarget(target);
    // Copies defaultSettings over the current ones, so callers must make their own changes to size
    // or offset on the returned tooltip.
    tooltip->Initialize();
    return tooltip;
}

void Tooltips::SetParent(Ref<Entity> parent) {
    if (const Ref<Tooltips> service = Instance()) service->tooltipParentContainer = parent;
}

/// Shows a tooltip on each side, to try them out.
class Example final : public Component {
public:
    void OnStart() override {
        Tooltips::ShowTooltip("This is a tooltip 1 R.", target1, Vec2(0, 0.5f));
        Tooltips::ShowTooltip("This is a tooltip 2 A.", target1, Vec2(0.5f, 0));
        Tooltips::ShowTooltip("This is a tooltip 3 L.", target1, Vec2(1, 0.5f));
        Tooltips::ShowTooltip("This is a tooltip 4 B.", target1, Vec2(0.5f, 1));
        // Off centre but still valid, because y is on an edge and x is inside; it counts as Below.
        Tooltips::ShowTooltip("This is a tooltip X.", target2, Vec2(0.85f, 1));
    }
    Ref<Element> target1, target2;
    FIELDS(target1, target2)
};

}  // namespace Module::General::Tooltips

REGISTER(Module::General::Tooltips::Example)
