/*
 * Paints the interface, finds what lies under a point and answers which parts of the screen are
 * covered. Painting and touching share one traversal, InterfaceWalk, which hands opacity,
 * touchability and passing motions down from parents to children while PaintWalk or TouchWalk acts
 * on each element. IsCovered() goes another way: TouchedParts keeps a flat list of touchable
 * graphics, and the rectangles found from it are reused until Layout() has counted them out.
 * Callers give points with y upwards, while placings and parts have y downwards, so the entry
 * functions flip y.
 */
#include "engine/ui/Interface.h"

#include <algorithm>
#include <cmath>
#include <utility>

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
    // The shot is taken once per walk, so the canvases in the world share one matrix. Without a
    // main camera `hasEye` stays false and Go() skips them.
    WalkView() {
        if (const Ref<CameraView> camera = CameraView::Main()) {
            const Shot shot = camera->TakeShot();
            eye = shot.projection * shot.view;
            hasEye = true;
        }
    }
};

// From an entity's own plane (x right, y up) to the pixels of the screen (y down).
Placing PlacingOf(const Entity& entity, const WalkView* world, float height) {
    const Quat turn = entity.Rotation();
    const Vec3 scale = entity.Scale(), right = turn * RIGHT * scale.x, up = turn * UP * scale.y;
    const Vec3 origin = entity.Position();
    // On the screen, positions are pixels already and only y is turned over: with a height of 720,
    // an origin at y = 100 lands at 620.
    if (!world) return {{right.x, -right.y, 0, up.x, -up.y, 0, origin.x, height - origin.y, 1}};
    const Vec2 half = world->size / 2.0f;
    const auto seen = [&](Vec4 place) {
        const Vec4 p = world->eye * place;
        // The division by p.w has to wait, because the three columns are still to be added up for
        // a point. With half.x = 400, p.x = 1 and p.w = 2 this gives 1200, which is pixel 600
        // after dividing.
        return Vec3(half.x * (p.w + p.x), half.y * (p.w - p.y), p.w);
    };
    return {glm::mat3(seen(Vec4(right, 0)), seen(Vec4(up, 0)), seen(Vec4(origin, 1)))};
}

/// From an element's upper left corner (x right, y down) to its entity's own plane.
Placing FromUpperLeft(const Element& element) {
    // For a low corner of (-50, -20) and a size of 100 x 40, the upper left corner 0, 0 becomes
    // (-50, 20), and y = 40 becomes -20.
    const Vec2 size = element.Size(), low = element.LowCorner();
    return {{1, 0, 0, 0, -1, 0, low.x, low.y + size.y, 1}};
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
        // Must be set before InheritFromAbove(), which needs it to place the parents that have a
        // motion.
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
    // Follows each Enter(), even one that returned false, so that what Enter() opened can be
    // closed here.
    virtual void Leave(Entity&, const Element&, Area, const Placing&, const Inherited&) {}

private:
    Placing PlacingOnScreen(const Entity& entity, const Inherited& from) const {
        return PlacingOf(entity, from.isInWorld ? &view : nullptr, view.size.y);
    }
    void InheritFromAbove(const Entity& entity, Inherited& from) const {
        const Ref<Entity> parent = entity.Parent();
        if (!parent) return;
        // The topmost parent has to come first, so that an Opacity with `ignoresParents` wipes out
        // only what was gathered above it.
        InheritFromAbove(*parent, from);
        Inherit(*parent, from);
        if (const Element* element = parent->Get<Element>().Get()) MoveAlong(*element, from);
    }
    void MoveAlong(const Element& element, Inherited& from) const {
        const Element::Motion& motion = element.motion;
        if (motion == Element::Motion() || !SeesMotion()) return;
        const Placing own = PlacingOnScreen(element.GetEntity(), from);
        const Vec2 middle = own * (element.LowCorner() + element.Size() / 2.0f);
        // The motion is in the element's units with y upwards, so y is negated and the scale turns
        // it into pixels.
        const Vec2 move = Vec2(motion.move.x, -motion.move.y) * own.Scale();
        // The element shrinks or grows about its middle: with the middle at 300 and a scale of 0.5
        // the offset is 150, and 300 * 0.5 + 150 is 300 again.
        from.motion = from.motion * Placing::Scaled(motion.scale, middle * (1 - motion.scale) + move);
        from.opacity *= motion.opacity;
    }
    static void Inherit(const Entity& entity, Inherited& from) {
        for (Component* component : entity.Components()) {
            const Opacity* group = As<Opacity>(component);
            if (!group || !group->Enabled()) continue;
            // The reset comes before the group's own values, which still count: 0.5 above and 0.8
            // here give 0.4, but 0.8 with `ignoresParents`. Opacity from motions above is dropped
            // too, while their movement stays.
            if (group->ignoresParents) from.opacity = 1, from.isTouchTarget = true;
            from.opacity *= group->alpha;
            from.isTouchTarget = from.isTouchTarget && group->isTouchTarget;
        }
    }

    // `from` is a copy, so what one entity adds reaches its children but not its siblings.
    void Visit(Entity& entity, Inherited from, bool isRoot) {
        if (!entity.ActiveSelf() && !SeesInactive(entity)) return;
        // A nested canvas that is switched off gets treated as an ordinary entity of this walk.
        if (!isRoot && entity.Get<Canvas>() && entity.Get<Canvas>()->Enabled()) return;
        Inherit(entity, from);
        const Element* element = entity.Get<Element>().Get();
        if (!element) {
            for (size_t i = 0; i < entity.Children().size(); ++i) Visit(*entity.Children()[i], from, false);
            return;
        }
        MoveAlong(*element, from);
        const Vec2 size = element->Size();
        // Read from right to left: from the upper left corner to the entity's plane, then to the
        // screen, then through the motions, which are in pixels.
        const Placing placing = from.motion * PlacingOnScreen(entity, from) * FromUpperLeft(*element);
        const Area area{0, 0, size.x, size.y};
        if (from.isInWorld && !IsBeforeEye(placing, area)) return;
        if (Enter(entity, *element, area, placing, from))
            for (size_t i = 0; i < entity.Children().size(); ++i) Visit(*entity.Children()[i], from, false);
        Leave(entity, *element, area, placing, from);
    }

    // One corner behind the eye or closer than 0.05 drops the element with its children, because
    // dividing by a depth near or below 0 would throw that corner far off or mirror it.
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

// The padding holds left, bottom, right and top. As y points down here, the top one moves the
// start: 200 x 100 with padding (10, 20, 30, 5) leaves 160 x 75 at (10, 5).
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
        // The children of an invisible entity are still visited, since one may have an Opacity
        // that ignores its parents. Below a mask they are skipped, because its clip has not been
        // set. Leave() tests the same limit, so that Clip() and Unclip() stay paired.
        if (from.opacity <= 0.001f) return !MaskOf(entity);
        const Mask* mask = MaskOf(entity);
        for (size_t i = 0; i < entity.Components().size(); ++i) {
            Graphic* graphic = As<Graphic>(entity.Components()[i]);
            if (!graphic || !graphic->Enabled()) continue;
            // Set anew for each graphic, so that it starts from the element's own placing whatever
            // the one before did to the painter.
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
            // The children have set placings of their own by now. The strip is painted over them
            // but before Unclip(), so it stays inside the mask: an area from y = 5 to 80 with a
            // fade of 15 gets it from 65 to 80.
            painter.Place(placing, from.opacity);
            const Area seen = MaskedArea(*mask, area);
            painter.Fill({seen.x, seen.Bottom() - mask->fade, seen.w, mask->fade}, 0, Faded(mask->fadeColor, 0),
                         mask->fadeColor);
        }
        painter.Unclip();
    }

    Painter& painter;
};

bool CanBeTouched(const Entity& entity, Area area, Vec2 inside) {
    if (!area.Contains(inside)) return false;
    // In an element of 100 x 100, a tap at (5, 5) is about 64 from the middle, beyond the radius
    // of 50. A round graphic lets it pass, but another graphic on the same entity may still take
    // it.
    const bool isInCircle = glm::distance(inside, area.Center()) < area.w / 2;
    return std::any_of(entity.Components().begin(), entity.Components().end(), [&](Component* component) {
        const Graphic* graphic = As<Graphic>(component);
        return graphic && graphic->Enabled() && graphic->isTouchTarget && (isInCircle || !graphic->IsRound());
    });
}

class TouchWalk final : public InterfaceWalk {
public:
    TouchWalk(Vec2 place, std::vector<Ref<Entity>>& found) : point(place.x, view.size.y - place.y), found(found) {}

private:
    bool Enter(Entity& entity, const Element&, Area area, const Placing& placing, const Inherited& from) override {
        // Such a matrix has no inverse. An element with a scale of 0 ends here as well, together
        // with its children.
        if (std::abs(glm::determinant(placing.matrix)) < 1e-9f) return false;  // seen exactly from the edge
        const Vec2 inside = Placing{glm::inverse(placing.matrix)} * point;
        if (from.isTouchTarget && CanBeTouched(entity, area, inside)) found.push_back(&entity);
        const Mask* mask = MaskOf(entity);
        // A mask limits what lies below it, not its own element, which was already added above.
        return !mask || MaskedArea(*mask, area).Contains(inside);
    }

    Vec2 point;
    std::vector<Ref<Entity>>& found;
};

/// Of the screen, in pixels, y downwards.
struct Part {
    Vec2 low{0}, high{0};
    bool isRound = false;
    bool Meets(const Part& other) const {
        return low.x < other.high.x && high.x > other.low.x && low.y < other.high.y && high.y > other.low.y &&
               (!isRound || IsCircleMet(other));
    }

private:
    bool IsCircleMet(const Part& other) const {
        const Vec2 middle = (low + high) / 2.0f;
        // Measures from the middle to the nearest point of the other part. A circle in 0 to 100
        // and a rectangle starting at (90, 90) have overlapping boxes, but the distance is about
        // 57 and the radius 50, so they do not meet.
        return glm::distance(middle, glm::clamp(middle, other.low, other.high)) < (high.x - low.x) / 2;
    }
};

/// Finds the parts of the screen that can be touched. Where to look is searched for only when the tree has changed.
class TouchedParts {
public:
    // Works because 0 differs from a version that the tree has in use; the next Find() then lists
    // everything anew.
    void Forget() { treeVersion = 0; }
    void Find(std::vector<Part>& parts) {
        // Stores the new version while comparing the old one. The lists hold bare pointers, so the
        // version must change whenever a listed component or its entity goes away.
        if (std::exchange(treeVersion, Entity::TreeVersion()) != Entity::TreeVersion()) {
            targets.clear();
            rules.clear();
            for (const Canvas* canvas : Canvas::All()) {
                const Entity& entity = canvas->GetEntity();
                const Ref<Canvas> root = Canvas::RootOf(entity);
                if (entity.Active() && root->coversView && !root->isInWorld) ListBelow(entity, OpacityAbove(entity));
            }
        }
        parts.clear();
        for (const Target& target : targets) {
            // Switches and places are read afresh on each Find(), as they can change without a new
            // tree version.
            if (!target.graphic->isTouchTarget || !target.graphic->IsSeen()) continue;
            Part part = TouchedPartOf(target);
            part.isRound = target.graphic->IsRound();
            // Drops parts that masks have cut away entirely, and the empty one that stands for an
            // untouchable target.
            if (glm::all(glm::lessThan(part.low, part.high))) parts.push_back(part);
        }
    }

private:
    /// What an entity says about everything below it: either an Opacity or the element of a Mask.
    struct Rule {
        const Opacity* opacity;
        const Element* mask;
        int above;  // index of the next one; -1: none
    };
    struct Target {
        const Graphic* graphic;
        const Element* element;
        int rule;
    };

    /// Opacities above a canvas count for it; masks do not reach into it.
    int OpacityAbove(const Entity& entity) {
        const Ref<Entity> parent = entity.Parent();
        if (!parent) return -1;
        const int rule = OpacityAbove(*parent);
        const Ref<Opacity> own = parent->Get<Opacity>();
        return own && own->Enabled() ? Add({own.Get(), nullptr, rule}) : rule;
    }
    // Rules refer to each other by index because the growing vector would invalidate pointers.
    // Siblings share the chain above them.
    int Add(Rule rule) {
        rules.push_back(rule);
        return int(rules.size()) - 1;
    }
    void ListBelow(const Entity& entity, int rule) {
        // Graphics are added without element and rule first and completed after the loop, so the
        // order of components does not matter. Without an Element they are taken out again.
        const size_t first = targets.size();
        const Element* element = nullptr;
        bool isMasking = false;
        for (Component* component : entity.Components()) {
            const ClassInfo* kind = component->Class();  // enough, because nothing derives from these classes
            if (kind == &ClassOf<Element>()) element = static_cast<const Element*>(component);
            if (!component->Enabled()) continue;
            if (kind == &ClassOf<Opacity>()) rule = Add({static_cast<const Opacity*>(component), nullptr, rule});
            if (kind == &ClassOf<Mask>()) isMasking = true;
            if (const Graphic* graphic = As<Graphic>(component)) targets.push_back({graphic, nullptr, 0});
        }
        if (!element) targets.erase(targets.begin() + long(first), targets.end());
        for (size_t i = first; i < targets.size(); ++i) targets[i].element = element, targets[i].rule = rule;
        // Added only after the entity's own graphics got their rule, so the mask cuts the children
        // and not the entity itself. An Opacity counts for both.
        if (element && isMasking) rule = Add({nullptr, element, rule});
        for (const Entity* child : entity.Children()) {
            if (!child->ActiveSelf()) continue;
            const Ref<Canvas> inner = child->Get<Canvas>();
            if (!inner || !inner->Enabled()) ListBelow(*child, rule);
        }
    }

    /// What masks leave of it; nothing when an opacity lets taps through.
    Part TouchedPartOf(const Target& target) const {
        const float height = ScreenSize::Get().y;
        Part part = PartOf(*target.element, height);
        bool hearsAbove = true;
        for (int i = target.rule; i >= 0; i = rules[size_t(i)].above) {
            const Rule& rule = rules[size_t(i)];
            if (rule.mask) {
                const Part seen = PartOf(*rule.mask, height);
                // Keeps the overlap: 0 to 300 under a mask from 100 to 400 leaves 100 to 300. The
                // new Part is not round, which is why Find() sets `isRound` afterwards.
                part = {glm::max(part.low, seen.low), glm::min(part.high, seen.high)};
            } else if (hearsAbove) {
                if (!rule.opacity->isTouchTarget) return {};
                // From here on, higher opacities no longer count, but higher masks still cut.
                hearsAbove = !rule.opacity->ignoresParents;
            }
        }
        return part;
    }
    static Part PartOf(const Element& element, float height) {
        const Placing placing = PlacingOf(element.GetEntity(), nullptr, height) * FromUpperLeft(element);
        const Vec2 one = placing * Vec2(0), other = placing * element.Size();
        return {glm::min(one, other), glm::max(one, other)};
    }

    uint32_t treeVersion = 0;
    std::vector<Rule> rules;
    std::vector<Target> targets;
};

TouchedParts touchedParts;
/// The parts of the screen that can be touched, as last found, and for how many more layouts that result is used.
std::vector<Part> covered;
int coveredFor = 0;
bool isLaidOut = false;  // false: elements that were just switched on have no place yet

}  // namespace

float Interface::Unit() {
    const Vec2 size = ScreenSize::Get();
    // 1920 x 1080 gives min(1.5, 1.71) = 1.5. The lower limit keeps the unit above 0 when the
    // window has no size.
    return std::max(std::min(size.y / 720, size.x / 1120), 0.01f);
}
Vec4 Interface::SafeArea() { return safeAreaPixels; }
void Interface::SetSafeArea(Vec4 pixels) { safeAreaPixels = pixels; }

const std::vector<Ref<Entity>>& Interface::ElementsAt(Vec2 point) {
    // One list serves all calls, so TopAt() overwrites it as well.
    static std::vector<Ref<Entity>> found;
    found.clear();
    TouchWalk walk(point, found);
    for (Canvas* canvas : Canvas::All()) walk.Go(*canvas);
    // The walks add parents before children and lower canvases before higher ones, so the topmost
    // element comes last until this line.
    std::reverse(found.begin(), found.end());
    return found;
}

Ref<Entity> Interface::TopAt(Vec2 point) {
    const std::vector<Ref<Entity>>& found = ElementsAt(point);
    return found.empty() ? nullptr : found.front();
}

// Both corners are the same point, which a part meets only when the point lies strictly inside it.
bool Interface::IsViewCovered() { return IsCovered(ScreenSize::Get() / 2.0f, ScreenSize::Get() / 2.0f); }

void Interface::ForgetCovered() {
    coveredFor = 0, isLaidOut = false;
    touchedParts.Forget();
}

bool Interface::IsCovered(Vec2 low, Vec2 high) {
    constexpr int LAYOUTS = 4;
    if (coveredFor == 0) {
        touchedParts.Find(covered);
        // Elements that were just switched on have no place before the next Layout(), so a result
        // found until then lasts for one layout instead of four.
        coveredFor = isLaidOut ? LAYOUTS : 1;
    }
    const float height = ScreenSize::Get().y;
    // Turning y over swaps the two ends: 100 to 200 at a height of 720 becomes 520 to 620.
    const Part asked{{low.x, height - high.y}, {high.x, height - low.y}};
    return std::any_of(covered.begin(), covered.end(), [&](const Part& part) { return part.Meets(asked); });
}

static bool IsFadedOut(const Entity& entity) {
    const Ref<Opacity> group = entity.Get<Opacity>();
    return group && group->Enabled() && group->alpha <= 0;
}

Ref<Entity> Interface::Find(std::string_view nameOrPath) {
    // Without a slash the whole text is the name. "GuitarMenu/btnGetAd" looks for an entity
    // "GuitarMenu" and then asks it for the child "btnGetAd".
    const size_t slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    const std::vector<Canvas*>& canvases = Canvas::All();
    Ref<Entity> found;
    // The last match within a canvas counts, because later elements lie above earlier ones.
    const auto search = [&](const auto& self, Entity& at) -> void {
        // Hides everything below from the search, even a child whose own Opacity ignores its
        // parents.
        if (!at.ActiveSelf() || IsFadedOut(at)) return;
        if (at.name == first) {
            const Ref<Entity> end =
                slash == nameOrPath.npos ? Ref<Entity>(&at) : at.FindChild(nameOrPath.substr(slash + 1));
            if (end && end->Active()) found = end;
        }
        for (Entity* child : at.Children()) self(self, *child);
    };
    // Goes from the last canvas, which is painted on top, to the first and stops at the first one
    // with a match.
    for (size_t i = canvases.size(); i-- > 0 && !found;)
        if (canvases[i]->GetEntity().Active()) search(search, canvases[i]->GetEntity());
    return found;
}

bool Interface::IsInteractable(const Entity& entity) {
    for (const Entity* at = &entity; at; at = at->Parent().Get()) {
        const Ref<Opacity> group = at->Get<Opacity>();
        if (!group || !group->Enabled()) continue;
        // Tested before `ignoresParents`, because that switch shuts out the groups above but not
        // the group's own setting.
        if (!group->isInteractable) return false;
        if (group->ignoresParents) return true;
    }
    return true;
}

void Interface::Layout(const Ref<Entity>& root) {
    // Leaves `coveredFor` and `isLaidOut` alone: for IsCovered() only a layout of all canvases
    // counts.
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
