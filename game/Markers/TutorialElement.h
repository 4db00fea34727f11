#pragma once
#include "engine/Prelude.h"

/// Finds the thing at which a step of a tutorial points.
class ITutorialTargetProvider {
public:
    virtual ~ITutorialTargetProvider() = default;
    virtual Ref<Entity> GetTarget(const std::string& id) = 0;
    /// True when GetTarget() would now return another thing than before.
    virtual bool UpdateTarget() = 0;
};

/// Knows whether a step of a tutorial is done already.
class ITutorialStepChecker {
public:
    virtual ~ITutorialStepChecker() = default;
    virtual bool IsStepDone(int step) = 0;
};

/// Gives its entity a name by which tutorials find it.
class TutorialElement final : public Component {
public:
    void OnEnabled() override;
    void OnDestroyed() override;

    std::string elementID;
    FIELDS(elementID)
};

/// Finds named entities.
class TutorialElementTargetProvider final : public Component, public ITutorialTargetProvider {
public:
    Ref<Entity> GetTarget(const std::string& id) override;
    bool UpdateTarget() override { return false; }
};
