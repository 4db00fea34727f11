#pragma once
#include "devpanel/DevMenuBehaviour.h"
#include "general/AutoReferences/IContext.h"

namespace Probeway::DevPanel {

/// Fills the pages' references to objects of the game. This must be repeated, because pages exist before the house is
/// loaded and after it is unloaded.
class PageReferences final : public Object, public Module::General::AutoReferences::IContext {
public:
    explicit PageReferences(const std::vector<std::unique_ptr<DevMenuBehaviour>>& pages) : pages(pages) {}
    ~PageReferences() override { Module::General::AutoReferences::ContextHandler::Remove(this); }
    /// Finds the present objects. Called after each scene load and whenever the panel opens.
    void Renew();

    /// The first live object of each class that a page refers to.
    std::vector<Module::General::AutoReferences::SourceData> GetSourcesData() override { return sources; }
    std::vector<Module::General::AutoReferences::TargetData> GetTargetsData() override { return targets; }

private:
    const std::vector<std::unique_ptr<DevMenuBehaviour>>& pages;
    std::vector<Module::General::AutoReferences::SourceData> sources;
    std::vector<Module::General::AutoReferences::TargetData> targets;
};

}  // namespace Probeway::DevPanel
