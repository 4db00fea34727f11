#include "engine/ui/Interface.h"

#include <algorithm>
#include <cmath>

#include "engine/render/CameraView.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Painter.h"
#include "engine/ui/WindowMotion.h"

namespace engine {

namespace {

Vec4 safeAreaPixels{0};

/// The screen, and the camera that sees the canvases in the world, during one InterfaceWalk.
struct WalkView {
    Vec2 size = ScreenSize::Get();
    Mat4 eye{1};
    bool hasEye = false;
    WalkView() {
        if (const Ref<CameraView> camera = CameraView::Main()) {
            const Shot shot = camera->TakeShot();
            eye = shot.projection * shot.view;
            hasEye = true;
        }
    }
};

// From an entity's own plane (x right, y up) to the pixels of the screen (y down).
Placing PlacingOf(const Entity& entity, bool isInWorld, const WalkView& view) {
    const Quat turn = entity.Rotation();
    const Vec3 scale = entity.Scale(), right = turn * RIGHT * scale.x, up = turn * UP * scale.y;
    const Vec3 origin = entity.Position();
    if (!isInWorld) {
        const float height = view.size.y;
        return {{right.x, -right.y, 0, up.x, -up.y, 0, origin.x, height - origin.y, 1}};
    }
    const Vec2 half = view.size / 2.0f;
    const auto seen = [&](Vec4 place) {
        const Vec4 p = view.eye * place;
        return Vec3(half.x * (p.w + p.x), half.y * (p.w - p.y), p.w);
    };
    return {glm::mat3(seen(Vec4(right, 0)), seen(Vec4(up, 0)), seen(Vec4(origin, 1)))};
}

// Values that an entity passes on to everything below it.
struct Inherited {
    Placing motion;  // the combined passing motions of all parents, in pixels
    float opacity = 1;
    bool isTouchTarget = true;
    bool isInWorld = false;
};

/// Visits the elements of a canvas in the order of painting. Canvases inside it are left out: each has a walk of its
/// own.
class InterfaceWalk {
public:
    virtual ~InterfaceWalk() = default;
    void Go(Canvas& canvas) {
        Entity& root = canvas.GetEntity();
        if (!root.Active()) return;
        Inherited from;
        from.isInWorld = Canvas::RootOf(root)->isInWorld;
        if (from.isInWorld && !view.hasEye) return;
        InheritFromAbove(root, from);
        Visit(root, from, true);
    }

protected:
    const WalkView view;

    /// Called for each element. `area` starts at 0, 0; `placing` converts it to the screen. When this returns false,
    /// the children are skipped.
    virtual bool Enter(Entity& entity, const Element& element, Area area, const Placing& placing,
                       const Inherited& inherited) = 0;
    /// True for windows that were switched off but are still shrinking away.
    virtual bool SeesInactive(const Entity&) const { return false; }
    /// Whether passing motions count. For taps they do not: players aim at where things come to rest.
    virtual bool SeesMotion() const { return false; }
    virtual void Leave(Entity&, const Element&, Area, const Placing&, const Inherited&) {}

private:
    void InheritFromAbove(const Entity& entity, Inherited& from) const {
        const Ref<Entity> parent = entity.Parent();
        if (!parent) return;
        InheritFromAbove(*parent, from);
        Inherit(*parent, from);
        if (const Element* element = parent->Get<Element>().Get()) MoveAlong(*element, from);
    }
    void MoveAlong(const Element& element, Inherited& from) const {
        const Element::Motion& motion = element.motion;
        if (motion == Element::Motion() || !SeesMotion()) return;
        const Placing own = PlacingOf(element.GetEntity(), from.isInWorld, view);
        const Vec2 middle = own * (element.LowCorner() + element.Size() / 2.0f);
        const Vec2 move = Vec2(motion.move.x, -motion.move.y) * own.Scale();
        from.motion = from.motion * Placing::Scaled(motion.scale, middle * (1 - motion.scale) + move);
        from.opacity *= motion.opacity;
    }
    static void Inherit(const Entity& entity, Inherited& from) {
        for (Component* component : entity.Components()) {
            const Opacity* group = As<Opacity>(component);
            if (!group || !group->Enabled()) continue;
            if (group->ignoresParents) from.opacity = 1, from.isTouchTarget = true;
            from.opacity *= group->alpha;
            from.isTouchTarget = from.isTouchTarget && group->isTouchTarget;
        }
    }

    void Visit(Entity& entity, Inherited from, bool isRoot) {
        if (!entity.ActiveSelf() && !SeesInactive(entity)) return;
        if (!isRoot && entity.Get<Canvas>() && entity.Get<Canvas>()->Enabled()) return;
        Inherit(entity, from);
        const Element* element = entity.Get<Element>().Get();
        if (!element) {
            for (size_t i = 0; i < entity.Children().size(); ++i) Visit(*entity.Children()[i], from, false);
            return;
        }
        MoveAlong(*element, from);
        const Placing own = PlacingOf(entity, from.isInWorld, view);
        const Vec2 size = element->Size(), low = element->LowCorner();
        const Placing fromUpperLeft{{1, 0, 0, 0, -1, 0, low.x, low.y + size.y, 1}};
        const Placing placing = from.motion * own * fromUpperLeft;
        const Area area{0, 0, size.x, size.y};
        if (from.isInWorld && !IsBeforeEye(placing, area)) return;
        if (Enter(entity, *element, area, placing, from))
            for (size_t i = 0; i < entity.Children().size(); ++i) Visit(*entity.Children()[i], from, false);
        Leave(entity, *element, area, placing, from);
    }

    static bool IsBeforeEye(const Placing& placing, Area area) {
        for (const Vec2 corner : {Vec2(0), Vec2(area.w, 0), Vec2(0, area.h), Vec2(area.w, area.h)})
            if ((placing.matrix * Vec3(corner, 1)).z < 0.05f) return false;
        return true;
    }
};

const Mask* MaskOf(const Entity& entity) {
    const Mask* mask = entity.Get<Mask>().Get();
    return mask && mask->Enabled() ? mask : nullptr;
}

Area MaskedArea(const Mask& mask, Area area) {
    return {area.x + mask.padding.x, area.y + mask.padding.w, area.w - mask.padding.x - mask.padding.z,
            area.h - mask.padding.y - mask.padding.w};
}

class PaintWalk final : public InterfaceWalk {
public:
    explicit PaintWalk(Painter& painter) : painter(painter) {}

private:
    bool SeesInactive(const Entity& entity) const override { return WindowMotion::IsLeaving(entity); }
    bool SeesMotion() const override { return true; }
    bool Enter(Entity& entity, const Element&, Area area, const Placing& placing, const Inherited& from) override {
        if (from.opacity <= 0.001f) return !MaskOf(entity);
        const Mask* mask = MaskOf(entity);
        for (size_t i = 0; i < entity.Components().size(); ++i) {
            Graphic* graphic = As<Graphic>(entity.Components()[i]);
            if (!graphic || !graphic->Enabled()) continue;
            painter.Place(placing, from.opacity);
            graphic->Paint(painter, area);
        }
        if (mask) {
            painter.Place(placing, from.opacity);
            painter.Clip(MaskedArea(*mask, area));
        }
        return true;
    }
    void Leave(Entity& entity, const Element&, Area area, const Placing& placing, const Inherited& from) override {
        const Mask* mask = MaskOf(entity);
        if (!mask || from.opacity <= 0.001f) return;
        if (mask->fade > 0) {
            painter.Place(placing, from.opacity);
            const Area seen = MaskedArea(*mask, area);
            painter.Fill({seen.x, seen.Bottom() - mask->fade, seen.w, mask->fade}, 0, Faded(mask->fadeColor, 0),
                         mask->fadeColor);
        }
        painter.Unclip();
    }

    Painter& painter;
};

/// Of the screen, in pixels, y downwards.
struct Part {
    Vec2 low, high;
};

bool CanBeTouched(const Entity& entity, bool andIsSeen) {
    return std::any_of(entity.Components().begin(), entity.Components().end(), [&](Component* component) {
        const Graphic* graphic = As<Graphic>(component);
        return graphic && graphic->Enabled() && graphic->isTouchTarget && (graphic->IsSeen() || !andIsSeen);
    });
}

class TouchWalk final : public InterfaceWalk {
public:
    TouchWalk(Vec2 place, std::vector<Ref<Entity>>& found) : point(place.x, view.size.y - place.y), found(found) {}

private:
    bool Enter(Entity& entity, const Element&, Area area, const Placing& placing, const Inherited& from) override {
        if (std::abs(glm::determinant(placing.matrix)) < 1e-9f) return false;  // seen exactly from the edge
        const Vec2 inside = Placing{glm::inverse(placing.matrix)} * point;
        if (from.isTouchTarget && area.Contains(inside) && CanBeTouched(entity, false)) found.push_back(&entity);
        const Mask* mask = MaskOf(entity);
        return !mask || MaskedArea(*mask, area).Contains(inside);
    }

    Vec2 point;
    std::vector<Ref<Entity>>& found;
};

/// Collects the parts of the screen that can be touched.
class CoverWalk final : public InterfaceWalk {
public:
    explicit CoverWalk(std::vector<Part>& parts) : parts(parts) {}

private:
    bool Enter(Entity& entity, const Element&, Area area, const Placing& placing, const Inherited& from) override {
        const Vec2 one = placing * Vec2(0), other = placing * Vec2(area.w, area.h);
        const Part own{glm::max(glm::min(one, other), seen.low), glm::min(glm::max(one, other), seen.high)};
        const bool isSeen = glm::all(glm::lessThan(own.low, own.high));
        if (isSeen && from.isTouchTarget && CanBeTouched(entity, true)) parts.push_back(own);
        if (!MaskOf(entity)) return true;
        masks.push_back(seen);
        seen = own;
        return isSeen;
    }
    void Leave(Entity& entity, const Element&, Area, const Placing&, const Inherited&) override {
        if (!MaskOf(entity)) return;
        seen = masks.back();
        masks.pop_back();
    }

    std::vector<Part>& parts;
    Part seen{Vec2(-INFINITY), Vec2(INFINITY)};  // the part of the screen that the masks above leave visible
    static inline std::vector<Part> masks;       // kept, so that no frame needs memory for it
};

/// The parts of the screen that can be touched, as last found, and for how many more layouts that result is used.
std::vector<Part> covered;
int coveredFor = 0;
bool isLaidOut = false;  // false: elements that were just switched on have no place yet

}  // namespace

float Interface::Unit() {
    const Vec2 size = ScreenSize::Get();
    return std::max(std::min(size.y / 720, size.x / 1120), 0.01f);
}
Vec4 Interface::SafeArea() { return safeAreaPixels; }
void Interface::SetSafeArea(Vec4 pixels) { safeAreaPixels = pixels; }

const std::vector<Ref<Entity>>& Interface::ElementsAt(Vec2 point) {
    static std::vector<Ref<Entity>> found;
    found.clear();
    TouchWalk walk(point, found);
    for (Canvas* canvas : Canvas::All()) walk.Go(*canvas);
    std::reverse(found.begin(), found.end());
    return found;
}

Ref<Entity> Interface::TopAt(Vec2 point) {
    const std::vector<Ref<Entity>>& found = ElementsAt(point);
    return found.empty() ? nullptr : found.front();
}

bool Interface::IsViewCovered() { return IsCovered(ScreenSize::Get() / 2.0f, ScreenSize::Get() / 2.0f); }

void Interface::ForgetCovered() { coveredFor = 0, isLaidOut = false; }

bool Interface::IsCovered(Vec2 low, Vec2 high) {
    constexpr int LAYOUTS = 4;
    if (coveredFor == 0) {
        covered.clear();
        CoverWalk walk(covered);
        for (Canvas* canvas : Canvas::All()) {
            const Ref<Canvas> root = Canvas::RootOf(canvas->GetEntity());
            if (root->coversView && !root->isInWorld) walk.Go(*canvas);
        }
        coveredFor = isLaidOut ? LAYOUTS : 1;
    }
    const float height = ScreenSize::Get().y;
    return std::any_of(covered.begin(), covered.end(), [&](const Part& part) {
        return part.low.x < high.x && part.high.x > low.x && part.low.y < height - low.y &&
               part.high.y > height - high.y;
    });
}

static bool IsFadedOut(const Entity& entity) {
    const Ref<Opacity> group = entity.Get<Opacity>();
    return group && group->Enabled() && group->alpha <= 0;
}

Ref<Entity> Interface::Find(std::string_view nameOrPath) {
    const size_t slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    const std::vector<Canvas*>& canvases = Canvas::All();
    Ref<Entity> found;
    // The last match within a canvas counts, because later elements lie above earlier ones.
    const auto search = [&](const auto& self, Entity& at) -> void {
        if (!at.ActiveSelf() || IsFadedOut(at)) return;
        if (at.name == first) {
            const Ref<Entity> end =
                slash == nameOrPath.npos ? Ref<Entity>(&at) : at.FindChild(nameOrPath.substr(slash + 1));
            if (end && end->Active()) found = end;
        }
        for (Entity* child : at.Children()) self(self, *child);
    };
    for (size_t i = canvases.size(); i-- > 0 && !found;)
        if (canvases[i]->GetEntity().Active()) search(search, canvases[i]->GetEntity());
    return found;
}

bool Interface::IsInteractable(const Entity& entity) {
    for (const Entity* at = &entity; at; at = at->Parent().Get()) {
        const Ref<Opacity> group = at->Get<Opacity>();
        if (!group || !group->Enabled()) continue;
        if (!group->isInteractable) return false;
        if (group->ignoresParents) return true;
    }
    return true;
}

void Interface::Layout(const Ref<Entity>& root) {
    if (root) LayOutBelow(*root);
}

void Interface::Layout() {
    LayOutCanvases();
    coveredFor = std::max(coveredFor - 1, 0);
    isLaidOut = true;
}

void Interface::Paint(Painter& painter) {
    PaintWalk walk(painter);
    const std::vector<Canvas*>& canvases = Canvas::All();
    for (size_t i = 0; i < canvases.size(); ++i) walk.Go(*canvases[i]);
}

}  // namespace engine
