#pragma once
// Progress bars: `Progressbar` moves smoothly to its new value. The other is cut off by a mask and changes its colour
// with the value.

#include "engine/Prelude.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"

class IProgressbar {
public:
    virtual ~IProgressbar() = default;
    virtual float Value() const = 0;
    virtual void SetValue(float val, bool instant = false) = 0;
};

/// A bar that grows smoothly. A lower value is shown at once.
class Progressbar final : public Component, public IProgressbar {
public:
    float Value() const override { return value; }
    void SetValue(float val, bool instant = false) override;
    /// What is drawn at the moment.
    float DisplayValue() const { return displayValue; }

    /// Raised when the drawn bar has reached its end.
    Event<> onFullFill;

    void OnFrame() override;
    void Check(ContentCheck& check) const override { check.Needs(progressbar, "progressbar"); }

    // Set in the scene.
    float min = 0, max = 1;
    float fillMin = 0, fillMax = 1;  // the image's share at min and max
    Ref<Image> progressbar;
    bool unscaledTime = false;
    float fillSpeed = 0.5f;  // slowest speed, in units of the value a second
    FIELDS(min, max, fillMin, fillMax, progressbar, unscaledTime, fillSpeed)

private:
    void Draw();
    float value = 0, displayValue = 0, prevFill = 0, currSpeed = 0;
};

/// An arrow that shows while its bar moves and fades when it rests.
struct FadingArrow {
    float showDuration = 0.3f, hideDuration = 0.3f;
    float alpha = 1;
    void Step(bool isMoving, float seconds);
};

class MaskProgressbar final : public Component, public IProgressbar {
public:
    float Value() const override { return value; }
    void SetValue(float val, bool forceSet = false) override;

    void OnEnabled() override;
    void OnFrame() override;

    // Set in the scene.
    float _value = 0;              // an animation may move it; the bar follows
    Ref<Image> bar;                // gets the colour
    Ref<Mask> mask;                // its right padding hides what is not reached yet
    Vec3 colorPoints{0, 0.5f, 1};  // where the three colours are pure
    Color lowColor{1, 0, 0, 1}, midColor{1, 235 / 255.0f, 4 / 255.0f, 1}, highColor{0, 1, 0, 1};
    Ref<Element> arrow;  // rides on the edge; may be absent
    Ref<Image> imgArrow;
    float showDuration = 0.3f, hideDuration = 0.3f;
    FIELDS(_value, bar, mask, colorPoints, lowColor, midColor, highColor, arrow, imgArrow, showDuration, hideDuration)

    Color ColorAt(float share) const;

private:
    void Apply();
    float value = 0, prevPadding = 0;
    FadingArrow fading;
};

/// Rides on the rim of a round bar while it moves.
class ProgressBarArrow final : public Component {
public:
    void OnFrame() override;

    Ref<Entity> arrow;
    Ref<Image> imgArrow, bar;
    Ref<Entity> radiusPoint;  // on the rim
    float shift = 0;          // degrees
    float showDuration = 0.3f, hideDuration = 0.3f;
    FIELDS(arrow, imgArrow, bar, radiusPoint, shift, showDuration, hideDuration)

private:
    float prevValue = 0;
    FadingArrow fading;
};
