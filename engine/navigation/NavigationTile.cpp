/*
 * Computes the Detour data for one square tile of walkable floor from the scene's solids. The
 * floors are rasterized into a height field, filtered for slope, ledges and headroom, and shrunk
 * by the walker's radius. Then the obstacles are cut out, and what remains becomes regions,
 * contours, polygons and at last one block of data. The grid decides where each tile lies; a tile
 * is computed with a border of extra cells, so that the floor beyond its edge is taken into
 * account. Where nothing can be walked on, the result has no data.
 */
#include "engine/navigation/NavigationTile.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {

namespace {

constexpr float LAYER = 0.05f;  // metres; heights are rounded to this
constexpr float SPARE = 0.02f;  // air between a walker and what it passes

template <class T, void (*FREE)(T*)> struct RecastFree {
    void operator()(T* thing) const { FREE(thing); }
};
using Heights = std::unique_ptr<rcHeightfield, RecastFree<rcHeightfield, rcFreeHeightField>>;
using OpenHeights = std::unique_ptr<rcCompactHeightfield, RecastFree<rcCompactHeightfield, rcFreeCompactHeightfield>>;
using Contours = std::unique_ptr<rcContourSet, RecastFree<rcContourSet, rcFreeContourSet>>;
using Polygons = std::unique_ptr<rcPolyMesh, RecastFree<rcPolyMesh, rcFreePolyMesh>>;
using Details = std::unique_ptr<rcPolyMeshDetail, RecastFree<rcPolyMeshDetail, rcFreePolyMeshDetail>>;

// A rounded solid counts as the box around it, because its radius is added to each half side. The
// bits of a corner's number pick the sides: corner 5 is at +x, -y, +z.
void CornersOf(const Solid& solid, Vec3 (&corners)[8]) {
    const Vec3 half = solid.half + solid.radius;
    for (int i = 0; i < 8; ++i)
        corners[i] = solid.center + solid.axes * (half * Vec3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1));
}

void AddGround(rcContext& context, const Solid& solid, float steepest, rcHeightfield& heights) {
    // Corner numbers count x, y, z in their bits; each face turns its front outwards.
    static constexpr int FACES[6][4] = {{0, 1, 3, 2}, {4, 6, 7, 5}, {0, 4, 5, 1},
                                        {2, 3, 7, 6}, {0, 2, 6, 4}, {1, 5, 7, 3}};
    Vec3 corners[8];
    CornersOf(solid, corners);
    float points[24];
    for (int i = 0; i < 8; ++i)
        for (int axis = 0; axis < 3; ++axis) points[i * 3 + axis] = corners[i][axis];
    const float flattest = std::cos(glm::radians(steepest));
    int triangles[36];
    unsigned char areas[12];
    for (int face = 0; face < 6; ++face) {
        const int* f = FACES[face];
        const Vec3 middle = (corners[f[0]] + corners[f[1]] + corners[f[2]] + corners[f[3]]) * 0.25f;
        // The middle of a face lies straight out from the centre, so this direction is the face's
        // normal. For a limit of 50 degrees its y must be at least 0.643.
        const bool walkable = Normalized(middle - solid.center).y >= flattest;
        const int two[6] = {f[0], f[1], f[2], f[0], f[2], f[3]};
        std::copy(two, two + 6, triangles + face * 6);
        areas[face * 2] = areas[face * 2 + 1] = walkable ? RC_WALKABLE_AREA : RC_NULL_AREA;
    }
    rcRasterizeTriangles(&context, points, 8, triangles, areas, 12, heights, 1);
}

/// Removes the floor on which a walker would touch a solid. Seen from above, that is the outline of the solid, widened
/// by the walker's radius. It begins one walker's height below the solid, where the walker would bump its head. Recast
/// could widen the outline itself, but would miss panels that are thinner than a cell.
void CutObstacle(rcContext& context, const Solid& solid, const NavigationAgent& agent, rcCompactHeightfield& heights) {
    constexpr int ROUND = 12;  // corners of the circle by which the outline is widened
    Vec3 corners[8];
    CornersOf(solid, corners);
    std::array<Vec3, 8 * ROUND> points;
    for (int i = 0; i < 8 * ROUND; ++i) {
        const float angle = float(i % ROUND) * 6.2831853f / ROUND;
        // The sides between these corners run inside the circle, at 0.966 of its radius (the
        // cosine of 15 degrees). For a walker of radius 0.3 SPARE makes up for that: 0.32 * 0.966
        // is 0.309.
        points[size_t(i)] = corners[i / ROUND] + Vec3(std::cos(angle), 0, std::sin(angle)) * (agent.radius + SPARE);
    }
    std::sort(points.begin(), points.end(), [](Vec3 a, Vec3 b) { return a.x != b.x ? a.x < b.x : a.z < b.z; });
    const auto turn = [](Vec3 a, Vec3 b, Vec3 c) { return (b.x - a.x) * (c.z - a.z) - (b.z - a.z) * (c.x - a.x); };
    std::vector<Vec3> outline;
    // Builds the convex outline from the sorted points: one pass forwards for one side, one
    // backwards for the other. Each pass drops its last point, because the other begins with it.
    // `start` keeps the second pass from removing points of the first.
    for (const bool back : {false, true}) {
        const size_t start = outline.size();
        for (size_t i = 0; i < points.size(); ++i) {
            const Vec3 point = points[back ? points.size() - 1 - i : i];
            while (outline.size() >= start + 2 && turn(outline[outline.size() - 2], outline.back(), point) <= 1e-7f)
                outline.pop_back();
            outline.push_back(point);
        }
        outline.pop_back();
    }
    const Bounds bounds = solid.WorldBounds();
    // Leave out the wall's top, because the floor of the next storey may lie on it.
    const float top = std::max(bounds.min.y + LAYER, bounds.max.y - 2 * LAYER);
    // A wall from 0 to 3 m is cut up to 2.9 m. For a panel 0.08 m thick the lower bound applies,
    // so the cut still ends one layer above its underside.
    rcMarkConvexPolyArea(&context, &outline[0].x, int(outline.size()), bounds.min.y - agent.height, top, RC_NULL_AREA,
                         heights);
}

}  // namespace

NavigationGrid::NavigationGrid(const Bounds& floors, float cell) : floors(floors), cell(cell) {
    // Rounded up, so the last tile may reach beyond the floors: 20 m with cells of 0.1 m makes 20
    // / 6.4 = 3.125, so 4 columns. Floors without extent still get one tile.
    columns = std::max(1, int(std::ceil(floors.Size().x / TileSize())));
    rows = std::max(1, int(std::ceil(floors.Size().z / TileSize())));
}

NavigationTile NavigationTile::Cut(const std::vector<NavigationPart>& parts, const NavigationAgent& agent,
                                   const NavigationGrid& grid, int column, int row) {
    // Subtracting 0.01 keeps a rounding error from adding a whole cell. Radius 0.3 with cells of
    // 0.1 gives 3, hence a border of 6 and a width of 64 + 12 = 76 cells.
    const int radiusCells = int(std::ceil(agent.radius / grid.cell - 0.01f));
    const int border = radiusCells + 3;
    const int width = NavigationGrid::CELLS + 2 * border;
    Bounds area;
    area.min = {grid.floors.min.x + float(column) * grid.TileSize(), grid.floors.min.y - 0.5f,
                grid.floors.min.z + float(row) * grid.TileSize()};
    area.max = {area.min.x + grid.TileSize(), grid.floors.max.y + agent.height + 0.5f, area.min.z + grid.TileSize()};
    const Bounds tile = area;
    const Vec3 margin(float(border) * grid.cell, 0, float(border) * grid.cell);
    area = {area.min - margin, area.max + margin};

    // Both round to the careful side: a height of 1.02 m needs 21 free layers, while a step of
    // 0.32 m allows a climb of only 6.
    const int heightLayers = int(std::ceil(agent.height / LAYER));
    const int climbLayers = int(agent.stepHeight / LAYER);
    rcContext context(false);
    const Heights heights(rcAllocHeightfield());
    rcCreateHeightfield(&context, *heights, width, width, &area.min.x, &area.max.x, grid.cell, LAYER);
    bool any = false;
    for (const NavigationPart& part : parts)
        if (part.isGround && part.solid.WorldBounds().Overlaps(area)) {
            AddGround(context, part.solid, agent.steepestSlope, *heights);
            any = true;
        }
    if (!any) return {};
    // The order matters: this filter can make low obstacles walkable again, and the ledge filter
    // after it must have the last word on them.
    rcFilterLowHangingWalkableObstacles(&context, climbLayers, *heights);
    rcFilterLedgeSpans(&context, heightLayers, climbLayers, *heights);
    rcFilterWalkableLowHeightSpans(&context, heightLayers, *heights);

    const OpenHeights open(rcAllocCompactHeightfield());
    rcBuildCompactHeightfield(&context, heightLayers, climbLayers, *heights, *open);
    rcErodeWalkableArea(&context, radiusCells, *open);  // away from the edges of the floors
    // Obstacles are cut only after the erosion. Their outlines already include the walker's
    // radius, and eroding afterwards would widen the holes a second time.
    Bounds reach = area;
    reach.Grow(agent.height);
    for (const NavigationPart& part : parts)
        if (!part.isGround && part.solid.WorldBounds().Overlaps(reach)) CutObstacle(context, part.solid, agent, *open);
    rcBuildDistanceField(&context, *open);
    // Needs the distance field. Border cells get no walkable region, so the polygons end at the
    // tile's edge. Isolated patches below 16 cells are dropped, and regions below 80 are merged
    // into neighbours where possible.
    rcBuildRegions(&context, *open, border, 16, 80);

    const Contours contours(rcAllocContourSet());
    rcBuildContours(&context, *open, 0.8f, 0, *contours);
    const Polygons polygons(rcAllocPolyMesh());
    rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons);
    if (polygons->npolys == 0) return {};
    const Details details(rcAllocPolyMeshDetail());
    rcBuildPolyMeshDetail(&context, *polygons, *open, grid.cell * 8, LAYER, *details);
    // Detour's default query filter passes over polygons without any flag set.
    for (int i = 0; i < polygons->npolys; ++i) polygons->flags[i] = 1;

    dtNavMeshCreateParams params{};
    params.verts = polygons->verts;
    params.vertCount = polygons->nverts;
    params.polys = polygons->polys;
    params.polyAreas = polygons->areas;
    params.polyFlags = polygons->flags;
    params.polyCount = polygons->npolys;
    params.nvp = polygons->nvp;
    params.detailMeshes = details->meshes;
    params.detailVerts = details->verts;
    params.detailVertsCount = details->nverts;
    params.detailTris = details->tris;
    params.detailTriCount = details->ntris;
    params.walkableHeight = agent.height;
    params.walkableRadius = agent.radius;
    params.walkableClimb = agent.stepHeight;
    params.tileX = column;
    params.tileY = row;
    std::copy(&tile.min.x, &tile.min.x + 3, params.bmin);
    std::copy(&tile.max.x, &tile.max.x + 3, params.bmax);
    std::copy(polygons->bmin, polygons->bmin + 3, params.bmin);
    std::copy(polygons->bmax, polygons->bmax + 3, params.bmax);
    params.cs = grid.cell;
    params.ch = LAYER;
    params.buildBvTree = true;
    NavigationTile result;
    if (!dtCreateNavMeshData(&params, &result.data, &result.size)) return {};
    return result;
}

}  // namespace engine
