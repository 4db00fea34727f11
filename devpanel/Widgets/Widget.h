#pragma once
#include "devpanel/Section.h"
#include "engine/platform/Preferences.h"
#include "general/SceneUpdateService.h"

namespace Probeway::DevPanel {

/// A control of the panel. It has a value and raises an event when that changes; `devpanel/Drawing` draws it. It is
/// updated only while it is visible.
class Widget : public Component, public Module::General::IUpdatable {
public:
    std::string label;
    Color labelColor{1, 1, 1, 1};
    bool isInteractable = true;

    /// Key for its saved value. It stays the same as long as the page creates its widgets in the same order.
    std::string ID() const;
    /// Null for overlay widgets.
    Section* RootSection() const { return rootSection; }

    /// Called before the widget is added to the section's list.
    virtual void Initialize(Section& section);
    virtual bool UseDefaultColors() const { return true; }
    void ApplyDefaultColors();

    // ---- for scripts, which work it as fingers do ----

    /// Its name for scripts when it has no label.
    virtual std::string Caption() const { return ""; }
    /// What it shows: a number, a text, on or off.
    virtual Node Shown() const { return label; }
    /// Sets the value from a text. Throws `std::runtime_error` with the reason when it cannot.
    virtual void Enter(const std::string& value);

    bool IsActive() const override { return GetEntity().Active(); }
    void SetActive(bool isShown) override { GetEntity().SetActive(isShown); }
    void OnPhysicsTick() override {}
    void OnTick() override {}
    void OnLateTick() override {}

    /// Where it was drawn last, in pixels from the upper left corner: the part that can be pressed. Empty before that.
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

/// A widget whose value is saved. T is a record with `FIELDS`.
template <class T> class DataWidget : public Widget {
public:
    T data;

    void Initialize(Section& section) override {
        Widget::Initialize(section);
        Deserialize();
    }
    void Serialize() { Preferences::SetString(ID(), ToJson(data)); }
    /// Uses defaults when the saved text cannot be read.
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
