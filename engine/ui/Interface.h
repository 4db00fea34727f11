#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/Entity.h"

namespace engine {

class Painter;

/// The interface as a whole. Points are pixels of the screen from its lower left corner, y upwards.
struct Interface {
    // ---- the screen (its size is ScreenSize::Get(), see CameraView.h) ----
    /// Pixels per unit: every window fits into 1120 x 720 units.
    static float Unit();
    /// The margins that the system needs for itself at the left, bottom, right and top of the screen, in pixels.
    static Vec4 SafeArea();
    static void SetSafeArea(Vec4 pixels);

    // ---- elements ----
    /// Everything that can be touched at that point, topmost first. The list is good until the next question.
    static const std::vector<Ref<Entity>>& ElementsAt(Vec2 point);
    /// The elements under the place where the mouse or first finger last went down. After a quick tap their window may
    /// be closed already.
    static const std::vector<Ref<Entity>>& ElementsPressed();
    /// Null when there is nothing to touch.
    static Ref<Entity> TopAt(Vec2 point);
    /// Whether a window covers the middle of the view. A captured mouse must then become a pointer again.
    static bool IsViewCovered();
    /// Whether something that is seen and can be touched reaches into that part of the screen. Signs over things and
    /// canvases in the world do not count. The answer is kept for a few frames, because many signs ask in every frame,
    /// so a movement is noticed late.
    static bool IsCovered(Vec2 low, Vec2 high);
    /// To be called when an element has appeared or disappeared, so that IsCovered() does not use its old answer.
    static void ForgetCovered();
    /// The visible element of that name, or path such as "GuitarMenu/btnGetAd"; the topmost one of several.
    static Ref<Entity> Find(std::string_view nameOrPath);
    /// False when an Opacity on the entity or above it has switched off `isInteractable`.
    static bool IsInteractable(const Entity& entity);

    /// Lays out all elements now. Otherwise this happens only before drawing.
    static void Layout();
    /// The same for one element and what is below it.
    static void Layout(const Ref<Entity>& root);

    static void Paint(Painter& painter);
};

}  // namespace engine
