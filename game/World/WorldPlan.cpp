// { "expand": "WorldPlan", "file": "world/house.json" } in a scene stands for everything that the plan holds.

#include <cmath>

#include "engine/content/Content.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneBuilder.h"
#include "game/World/PlanShell.h"
#include "game/World/PlanThings.h"

namespace {

/// Checks the sizes in the plan: with a huge one, building the scene would never end.
bool IsOfThisWorld(const Node& plan, const std::string& file) {
    constexpr float MOST = 500;  // metres
    bool isFine = true;
    for (const char* section : {"rooms", "walls", "objects", "items", "terrain", "zones"})
        for (const Node& thing : plan[section].Items())
            for (const char* key : {"position", "size"})
                for (const Node& length : thing[key].Items())
                    if (!(std::abs(length.AsFloat()) <= MOST)) {
                        Content::Report(file, length.line,
                                        thing["id"].AsString() + ": its " + key + " is beyond any house or park");
                        isFine = false;
                    }
    return isFine;
}

void ExpandWorldPlan(const Node& entry, const std::string& file, std::vector<Node>& entities) {
    Node plan;
    if (!entry["file"].IsString()) return Content::Report(file, entry.line, "WorldPlan needs the \"file\" of a plan");
    if (!Content::Read(entry["file"].AsString(), plan) || !IsOfThisWorld(plan, entry["file"].AsString())) return;
    const plan::Shell shell(plan);
    const plan::Things things(plan);
    std::vector<Node> groups{shell.Rooms(),   shell.Walls(),       shell.Stairs(),   shell.Terrain(),
                             things.Doors(),  things.Objects(),    things.Items(),   things.Decor(),
                             things.Points(), things.PointAreas(), things.Places(),  things.HeightAreas(),
                             things.Zones(),  things.Tracks(),     things.RoomKeys()};
    for (Node& group : groups)
        if (group.Has("children") || group.Has("components")) entities.push_back(std::move(group));

    for (const auto& [line, message] : things.Faults()) Content::Report(entry["file"].AsString(), line, message);
}

SCENE_EXPANDER("WorldPlan", ExpandWorldPlan)

}  // namespace
