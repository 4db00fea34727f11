#pragma once
#include <optional>

#include "engine/Prelude.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace Module::General::Tooltips {

/// The side of its target on which a tooltip lies.
enum class Orientation { Above, Below, Left, Right };
DESCRIBE_ENUM(Orientation, Above, Below, Left, Right)

enum class AutoSizeSettings {
    None,      // bubble and text have the sizes in Settings
    RectSize,  // the bubble is made to fit its text
    TextSize,  // the text is made to fit its bubble
    Custom     // the size is set by other code
};
DESCRIBE_ENUM(AutoSizeSettings, None, RectSize, TextSize, Custom)

struct Settings {
    AutoSizeSettings autosize = AutoSizeSettings::RectSize;
    float textSize = 18;
    Vec2 size{160, 42}, pivot{0.5f, 0};
    float targetOffset = 0;  // from the target's middle to the tip
    float screenOffset = 0;
    FIELDS(autosize, textSize, size, pivot, targetOffset, screenOffset)
};

/// A pivot is the point at which the bubble touches its tip. It must be on an edge of the bubble, but not in a corner.
bool IsPivotValid(Vec2 pivot);
Vec2 OrientationToPivot(Orientation orientation);
/// Nothing when the point is no valid pivot.
std::optional<Orientation> PivotToOrientation(Vec2 pivot);

/// A bubble with a text beside a part of the interface.
class Tooltip : public Component {
public:
    virtual void Prepare();
    virtual void Initialize();
    virtual void SetText(const std::string& text);
    virtual void SetTarget(Ref<Element> newTarget);
    virtual void ReCalculateSize();
    virtual void RecalculatePosition();
    void SetPivot(Vec2 newPivot);
    void SetUseTip(bool use);
    void SetAutoSize(AutoSizeSettings autosize) { settings.autosize = autosize, ReCalculateSize(); }
    void SetTextSize(float size) { settings.textSize = size, ReCalculateSize(); }
    void SetSize(Vec2 size) { settings.size = size, ReCalculateSize(); }
    void SetOffsetTarget(float offset) { settings.targetOffset = offset, RecalculatePosition(); }
    void SetOffsetScreen(float offset) { settings.screenOffset = offset, RecalculatePosition(); }

    void OnCreated() override { Prepare(); }

    // Set in the template.
    Ref<Label> textObject;
    Ref<Element> tip;  // may be absent
    bool useTip = true;
    Settings defaultSettings;
    FIELDS(textObject, tip, useTip, defaultSettings)

private:
    Settings settings;
    Ref<Element> rectTransform, target;
    Vec2 pivot{0.5f, 0};
    float tipLength = 0;  // how far the tip reaches beyond the bubble's edge
};

}  // namespace Module::General::Tooltips
