#include "game/Interactions/NamePlace.h"

#include <algorithm>
#include <array>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/platform/AdService.h"
#include "engine/render/ModelRenderer.h"
#include "engine/ui/Interface.h"
#include "game/Common/WorldSigns.h"
#include "game/Items/Item.h"

Vec2 NamePlace::Find(const Component& thing, Vec2 size, const CameraView& camera, bool isPetCarried) {
    const float unit = Interface::Unit();
    const auto onScreen = [&](Vec3 point) { return Vec2(camera.ToScreen(point)) / unit; };
    const Ref<ModelRenderer> model = thing.GetInChildren<ModelRenderer>();
    LookBounds bounds = model ? model->WorldBounds() : LookBounds();
    if (bounds.IsEmpty()) bounds.low = bounds.high = thing.GetEntity().Position();
    const bool hasFace = model && model->FindNode("Head") >= 0;
    // The name belongs to the seat of a swing, not to the upper end of its ropes.
    if (const Ref<Collider> touched = thing.Get<Collider>(); touched && !hasFace)
        bounds.high.y = std::min(bounds.high.y, touched->WorldBounds().max.y);
    const Vec2 top = onScreen({bounds.Center().x, bounds.high.y, bounds.Center().z});
    float bottom = onScreen({bounds.Center().x, bounds.low.y, bounds.Center().z}).y;
    if (hasFace) {  // the name must also stay clear of the face of a pet that lies down or is seen from above
        const float radius = std::min(bounds.Size().x, bounds.Size().z) / 2;  // nothing of a pet is wider than its head
        bottom = std::min(bottom, onScreen(model->NodePosition("Head") - camera.GetEntity().Up() * radius).y);
    }
    const Vec2 over = Kept(top + Vec2(0, GAP)), pixels = size * unit;
    // The HUD's cards lie at the sides, so there is room towards the middle.
    const Vec2 aside(size.x * (over.x * unit < ScreenSize::Get().x / 2 ? 0.6f : -0.6f), 0);
    // All other places of a thing that is seen just over a card may lie behind that card.
    const auto belowHud = [&](Vec2 usual) {
        for (Vec2 lower = usual; lower == Kept(lower); lower.y -= size.y / 2)
            if (!IsUnderHud(lower * unit, pixels)) return lower;
        return usual;
    };
    const std::array<Vec2, 6> places{over,
                                     Kept({top.x, std::max(bottom - GAP, over.y - 3 * GAP)}),
                                     belowHud(Kept({top.x, bottom - GAP})),
                                     Kept(WorldSigns::ClearAbove(over * unit, pixels) / unit),
                                     over + aside,
                                     over + aside * 2.0f};

    // The usual place does not suit pets, over which their wishes hang, nor tall guests, whose name would be pushed
    // down over their eyes. While the player carries a pet, its face fills the middle, so any free place will do.
    const Ref<Item> item = thing.Get<Item>();
    const bool isTooTall = hasFace && (place == Under || over.y < top.y + GAP);
    if (((item && item->IsPet()) || isTooTall) && !isPetCarried) {
        place = Under;
    } else if (Time::FrameCount() >= nextLook || IsUnderHud(places[place] * unit, pixels)) {
        nextLook = Time::FrameCount() + LOOKS_EVERY;
        // A name beside the thing returns to a place over or under it as soon as one is free.
        Hidden least = place < Beside ? Covers(places[place] * unit, pixels, camera, thing.GetEntity()) : Hidden::Sign;
        if (least == Hidden::Nothing) freeUntil = Time::RealNow() + PASSING;
        const bool staysPut = !isPetCarried && least < Hidden::Sign && Time::RealNow() < freeUntil;
        for (size_t i = 0; !staysPut && least > Hidden::Nothing && i < places.size(); ++i)
            if (const Hidden covered = Covers(places[i] * unit, pixels, camera, thing.GetEntity()); covered < least)
                least = covered, place = Place(i);
    }
    return places[place];
}

NamePlace::Hidden NamePlace::Covers(Vec2 middle, Vec2 size, const CameraView& camera, const Entity& named) {
    if (WorldSigns::IsIn(middle, size, &named) || IsUnderHud(middle, size)) return Hidden::Sign;
    Hidden most = Hidden::Nothing;
    for (const float side : {0.0f, -0.4f, 0.4f})
        most = std::max(most, PetAt(camera.RayThroughScreen(middle + Vec2(side * size.x, 0))));
    return most;
}

NamePlace::Hidden NamePlace::PetAt(const ViewRay& ray) {
    static const uint32_t PETS = Layers::Mask({"Pets", "Interactable"});
    static const int BODIES = Layers::Index("Pets");
    std::array<CastHit, 16> hits;
    const int count = Physics::RayCast(ray.origin, ray.direction, FARTHEST, hits, PETS, Triggers::Include);
    Hidden most = Hidden::Nothing;
    for (int i = 0; i < count; ++i) {
        const Ref<Item> item = hits[i].entity->GetInParents<Item>();
        if (item && item->IsPet()) most = std::max(most, hits[i].entity->layer == BODIES ? Hidden::Body : Hidden::Face);
    }
    return most;
}

bool NamePlace::IsUnderHud(Vec2 middle, Vec2 size) {
    return Interface::IsCovered(middle - size / 2.0f, middle + size / 2.0f);
}

Vec2 NamePlace::Kept(Vec2 place) {
    const Vec2 screen = ScreenSize::Get() / Interface::Unit();
    return {std::clamp(place.x, screen.x * FREE_SIDE, screen.x * (1 - FREE_SIDE)),
            std::clamp(place.y, AdService::BannerHeight() + GAP, screen.y * HIGHEST)};
}
