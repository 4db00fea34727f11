#pragma once
#include "devpanel/Section.h"
#include "engine/platform/Preferences.h"
#include "general/SceneUpdateService.h"

namespace Probeway::DevPanel {

/// A control of the panel: it holds a value and tells its listeners; devpanel/Drawing shows it. It is stepped while it
/// can be seen.
class Widget : public Component, public Module::General::IUpdatable {
public:
    std::string label;
    Color labelColor{1, 1, 1, 1};
    bool isInteractable = true;

    /// Names its saved value: it follows the widget as long as the page makes its widgets in the same order.
    std::string ID() const;
    /// Null for overlay widgets.
    Section* RootSection() const { return rootSection; }

    /// Before the section lists it.
    virtual void Initialize(Section& section);
    virtual bool UseDefaultColors() const { return true; }
    void ApplyDefaultColors();

    // ---- for scripts, which work it as fingers do ----

    /// What it is known by where it has no label.
    virtual std::string Caption() const { return ""; }
    /// What it shows: a number, a text, on or off.
    virtual Node Shown() const { return label; }
    /// Throws std::runtime_error with the reason when it does not take that.
    virtual void Enter(const std::string& value);

    bool IsActive() const override { return GetEntity().Active(); }
    void SetActive(bool isShown) override { GetEntity().SetActive(isShown); }
    void OnPhysicsTick() override {}
    void OnTick() override {}
    void OnLateTick() override {}

    /// Where it was drawn last, in pixels from the upper left corner: what can be pressed of it. Empty until then.
    struct Place {
        Vec2 low{0}, high{0};
        bool IsEmpty() const { return high.x <= low.x || high.y <= low.y; }
    };
    Place place;

protected:
    int indexInSection = 0;

private:
    Section* rootSection = nullptr;
};

/// A widget whose value survives restarts. T is a described record.
template <class T> class DataWidget : public Widget {
public:
    T data;

    void Initialize(Section& section) override {
        Widget::Initialize(section);
        Deserialize();
    }
    void Serialize() { Preferences::SetString(ID(), ToJson(data)); }
    /// A damaged text counts as none.
    void Deserialize() {
        data = T();
        RecordReading reading;
        const Node saved = ParseJson(Preferences::GetString(ID()));
        if (saved.IsMap()) TypeOfField<T>()->read(saved, &data, reading);
        if (!reading.faults.empty()) data = T();
    }
    virtual void SaveData() { Serialize(); }
};

}  // namespace Probeway::DevPanel
