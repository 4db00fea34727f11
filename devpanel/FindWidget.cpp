#include "devpanel/FindWidget.h"

#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

namespace {

struct NamedWidget {
    Ref<Widget> widget;
    std::vector<std::string> path;  // names of the sections and groups above it, then its own
};

/// The labels of tests have more text after the name, and bold marks.
std::string NameOfWidget(const Widget& widget) {
    const std::string plain = Replace(Replace(widget.label, "<b>", ""), "</b>", "");
    return plain.empty() ? widget.Caption() : plain.substr(0, plain.find('\n'));
}

void ListWidgets(const std::vector<Ref<Widget>>& widgets, const std::vector<std::string>& above,
                 std::vector<NamedWidget>& found) {
    std::vector<std::string> path = above;
    for (const Ref<Widget>& widget : widgets) {
        if (!widget) continue;
        if (widget->Get<SeparatorWidget>()) {
            path = above;
            path.push_back(widget->label);
        }
        std::vector<std::string> own = path;
        own.push_back(NameOfWidget(*widget));
        found.push_back({widget, own});
        if (const Ref<GroupWidget> group = widget->Get<GroupWidget>()) ListWidgets(group->NestedWidgets(), own, found);
    }
}

/// Whether the path contains all steps in this order. There may be others in between, but the last step must be the
/// widget's own name.
bool FitsPath(const std::vector<std::string>& path, const std::vector<std::string>& steps, bool isWhole) {
    const auto fits = [&](const std::string& name, const std::string& step) {
        return isWhole ? name == step : name.starts_with(step);
    };
    if (!fits(path.back(), steps.back())) return false;
    size_t step = 0;
    for (size_t i = 0; i + 1 < path.size() && step + 1 < steps.size(); ++i)
        if (fits(path[i], steps[step])) ++step;
    return step + 1 == steps.size();
}

}  // namespace

Widget& FindWidget(const DevMenu& menu, const std::string& name) {
    std::vector<NamedWidget> all;
    for (const std::shared_ptr<Section>& section : menu.Sections()) {
        std::vector<Ref<Widget>> outer;
        for (const Ref<Widget>& widget : section->Widgets)
            if (widget && widget->GetEntity().Parent() == section->Container) outer.push_back(widget);
        ListWidgets(outer, {section->name}, all);
    }
    for (const Ref<OverlayWidget>& overlay : menu.OverlayWidgets())
        if (overlay) all.push_back({overlay, {"Overlay", overlay->Class()->shortName}});

    const std::vector<std::string> steps = Split(name, '/');
    for (const bool isWhole : {true, false}) {
        std::vector<const NamedWidget*> fitting;
        for (const NamedWidget& one : all)
            if (!one.path.back().empty() && FitsPath(one.path, steps, isWhole)) fitting.push_back(&one);
        // A separator is chosen only when no other widget fits.
        if (fitting.size() > 1)
            std::erase_if(fitting, [](const NamedWidget* one) { return bool(one->widget->Get<SeparatorWidget>()); });
        if (fitting.size() == 1) return *fitting.front()->widget;
        if (fitting.empty()) continue;
        std::string paths;
        for (const NamedWidget* one : fitting) paths += "\n    " + Join(one->path, "/");
        throw std::runtime_error("several controls are called '" + name + "':" + paths);
    }
    std::vector<std::string> names;
    for (const NamedWidget& one : all) names.push_back(one.path.back());
    throw std::runtime_error("the panel has no control '" + name + "'" + DidYouMean(name, names));
}

}  // namespace Probeway::DevPanel
