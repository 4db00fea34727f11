#pragma once
#include "engine/Prelude.h"

/// Shows a small present at the level ring while a box on the road can be opened.
class ProgressionMarkerControl final : public Component {
public:
    void OnStart() override;

    Ref<Entity> hasItemMarker;
    FIELDS(hasItemMarker)
    void Check(ContentCheck& check) const override { check.Needs(hasItemMarker, "hasItemMarker"); }

private:
    void Refresh();
};
