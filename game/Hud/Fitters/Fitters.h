#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"

/// Makes an element as long as all elements below another one together.
class CSFitter final : public Component {
public:
    void Fit();
    void OnStart() override { Fit(); }
    void OnLateFrame() override { Fit(); }

    Ref<Element> content;          // gets the size
    Ref<Entity> parentOfElements;  // those right below it count
    Ref<Group> group;              // laid out again after a change; may be absent
    float spacing = 10, add = 0;   // added after each element; added once when there are any
    float minSize = -1;            // 0: the size of the content's parent; below 0: no limit
    bool isHorizontal = false, isLog = false;
    std::vector<Ref<Element>> skip;
    FIELDS(content, parentOfElements, group, spacing, add, minSize, isHorizontal, isLog, skip)

private:
    void SendLogMessage(const std::string& message) const;
};

/// Makes its element large enough for everything below it, the innermost elements first. Works for elements with the
/// pivot in their upper left corner.
class CustomContentFitter final : public Component {
public:
    /// A box that grows round others; empty at first.
    struct RectBounds {
        Vec2 min{INFINITY}, max{-INFINITY};
        RectBounds() = default;
        RectBounds(Vec2 position, Vec2 size) : min(position), max(position + size) {}
        void Encapsulate(Vec2 position, Vec2 size) {
            min = glm::min(min, position), max = glm::max(max, position + size);
        }
    };
    void RefreshSize() { RefreshTransformSize(GetEntity()); }
    METHODS(RefreshSize)
    void OnStart() override {
        if (refreshOnStart) RefreshSize();
    }

    bool refreshOnStart = false;
    Vec2 _baseSize{0};  // at least
    FIELDS(refreshOnStart, _baseSize)

private:
    static void RefreshTransformSize(Entity& entity);
};

/// Reduces the height of an element whose width follows from it, so that it does not stand out at the sides.
class FitAnchors final : public Component {
public:
    void DoTheJob();
    void OnStart() override { DoTheJob(); }
    void OnEnabled() override { DoTheJob(); }
    void OnFrame() override { DoTheJob(); }

    Ref<AspectFitter> fitter;
    float addWidth = 0;
    FIELDS(fitter, addWidth)
};

/// Makes its element as wide as all elements below it together, including those that are switched off.
class HorizontalFitter final : public Component {
public:
    void Fit();
    void OnStart() override;
    void OnLateFrame() override;

    Ref<Element> target;
    float addValue = 0;
    FIELDS(target, addValue)

private:
    Routine FitEveryFrame();
    std::vector<Ref<Element>> children;
    bool wasStarted = false;
};

/// Scales a container until its content fits into it.
class ScaleFitter final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    Ref<Element> container, content;
    Ref<Entity> canvas;  // the nearest one above when empty
    Vec2 scaleRange{0, 1};
    bool isLogMessage = false;
    FIELDS(container, content, canvas, scaleRange, isLogMessage)

private:
    void LogErrorMessager(const std::string& message) const;
    Vec3 canvasScale{1};
};

/// Smaller on screens that are less wide than 16 : 9.
class Scaler final : public Component {
public:
    static constexpr float BaseAR = 1.7777778f, MinimalAR = 1.3333334f;
    static float AR();
    void OnFrame() override;

    float maxScale = 1, minScale = 0.75f;
    FIELDS(maxScale, minScale)
};

/// Chooses a scale between two, by the aspect ratio of the screen between two others.
class ARScaler final : public Component {
public:
    struct ScaleReference {
        Vec2 aspectRatio{16, 9}, scale{1};
        FIELDS(aspectRatio, scale)
    };
    void SetScale();
    void OnEnabled() override { SetScale(); }
    void OnFrame() override {
        if (Scaler::AR() != prevAR) SetScale();
    }

    ScaleReference minAR, maxAR;
    FIELDS(minAR, maxAR)

private:
    float prevAR = 0;
};
