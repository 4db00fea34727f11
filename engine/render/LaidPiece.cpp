#include "engine/render/LaidPiece.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "engine/render/Cover.h"

namespace engine {

namespace {

struct Laid {
    Recipe recipe;
    std::unique_ptr<Sheet> sheet;
};
std::mutex laidMutex;
std::map<std::string, Laid> allLaid;  // by the recipe's name

/// Equal areas share one recipe, which is built when it is first needed.
template <class Build> const Recipe* FindLaidRecipe(const std::string& key, Build build) {
    const std::lock_guard lock(laidMutex);
    const auto [place, isNew] = allLaid.try_emplace(key);
    Laid& laid = place->second;
    if (isNew) {
        laid = build();
        laid.recipe.Settle();
    }
    return &laid.recipe;
}

Recipe EmptyLike(const Recipe& piece, const std::string& name) {
    Recipe recipe;
    recipe.name = name;
    recipe.castsShadow = piece.castsShadow;
    recipe.isWall = piece.isWall;
    recipe.isLaid = true;
    recipe.nodes.push_back({.name = "Piece"});
    return recipe;
}

struct LaidRect {
    Vec2 low, high;
};

/// Replaces each rectangle that the hole touches by the rectangles that are left round the hole, at most four.
void CutHole(std::vector<LaidRect>& rects, const LaidHole& hole) {
    std::vector<LaidRect> left;
    for (const LaidRect& r : rects) {
        const Vec2 low = glm::max(r.low, hole.low), high = glm::min(r.high, hole.high);
        if (low.x >= high.x || low.y >= high.y) {
            left.push_back(r);
            continue;
        }
        if (r.low.x < low.x) left.push_back({r.low, {low.x, r.high.y}});
        if (high.x < r.high.x) left.push_back({{high.x, r.low.y}, r.high});
        if (r.low.y < low.y) left.push_back({{low.x, r.low.y}, {high.x, low.y}});
        if (high.y < r.high.y) left.push_back({{low.x, high.y}, {high.x, r.high.y}});
    }
    rects = std::move(left);
}

Laid LayPieces(const Recipe& piece, const std::string& name, Vec2 size, const std::vector<LaidHole>& holes) {
    Laid laid{EmptyLike(piece, name), nullptr};
    Recipe& recipe = laid.recipe;
    const bool stands = piece.bounds.Size().y > piece.bounds.Size().z;
    const int up = stands ? 1 : 2;  // the axis that `size.y` measures
    // Pieces are 2 m wide (the lawn 10 m); what looks wider or narrower is a rim or a joint.
    Vec2 step(std::round(piece.bounds.Size().x), stands ? 1e6f : std::round(piece.bounds.Size().z));
    const Vec2 corner(-size.x / 2, stands ? 0 : -size.y / 2), end = corner + size;
    const Vec2 first(corner.x + step.x / 2, stands ? 0 : corner.y + step.y / 2);  // middle of the first piece

    std::vector<RecipeNode> boxes = piece.nodes;
    // Planks and tiles have joints. A piece without a continuous layer gets one, or daylight would shine through them.
    const float depth = stands ? piece.bounds.Size().y : step.y;
    const auto fillsPiece = [&](const RecipeNode& node) {
        return node.shape.size.x > step.x - 0.002f && node.shape.size[up] > depth - 0.002f;
    };
    const bool isWhole = std::any_of(boxes.begin(), boxes.end(), fillsPiece);
    if (!stands && !isWhole) {
        RecipeNode ground = boxes.front();
        ground.shape.radius = 0;
        ground.position = Vec3(0, piece.bounds.low.y + 0.004f, 0);
        ground.shape.size = Vec3(step.x, 0.008f, step.y);
        boxes.insert(boxes.begin(), std::move(ground));
    }
    for (const RecipeNode& node : boxes) {
        if (node.shape.kind != ShapeKind::Box) continue;
        const Vec3 middle = node.position + node.shape.at;
        const Vec2 half = Vec2(node.shape.size.x, node.shape.size[up]) / 2.0f, at(middle.x, middle[up]);
        // A box as long as the whole piece becomes one box as long as the area, so that there are no seams.
        const bool runsAcross = half.x * 2 > step.x - 0.002f, runsUp = !stands && half.y * 2 > step.y - 0.002f;
        for (float y = first.y; y - step.y / 2 < end.y - 1e-4f; y += step.y) {
            for (float x = first.x; x - step.x / 2 < end.x - 1e-4f; x += step.x) {
                LaidRect rect{Vec2(x, y) + at - half, Vec2(x, y) + at + half};
                if (runsAcross) rect.low.x = corner.x, rect.high.x = end.x;
                if (runsUp) rect.low.y = corner.y, rect.high.y = end.y;
                rect.low = glm::max(rect.low, corner), rect.high = glm::min(rect.high, end);
                std::vector<LaidRect> rects{rect};
                for (const LaidHole& hole : holes) CutHole(rects, hole);
                for (const LaidRect& r : rects) {
                    const Vec2 extent = r.high - r.low;
                    if (extent.x < 0.003f || extent.y < 0.003f) continue;
                    RecipeNode box = node;
                    box.parent = -1;
                    box.shape.at = middle;
                    box.shape.at.x = (r.low.x + r.high.x) / 2, box.shape.at[up] = (r.low.y + r.high.y) / 2;
                    box.shape.size.x = extent.x, box.shape.size[up] = extent.y;
                    recipe.fixtures.push_back(std::move(box));
                }
                if (runsAcross) break;
            }
            if (runsUp || stands) break;
        }
    }
    const auto isClear = [](const RecipeNode& node) {
        return Palette::Get().Materials()[size_t(node.material)].alpha < 1;
    };
    if ((!stands || isWhole) && std::none_of(boxes.begin(), boxes.end(), isClear)) {
        laid.sheet = std::make_unique<Sheet>();
        Sheet& sheet = *laid.sheet;
        sheet.size = stands ? Vec2(size.x, std::min(size.y, piece.bounds.high.y)) : size;
        sheet.corner = piece.bounds.Center();
        sheet.corner.x = corner.x, sheet.corner[up] = corner.y;
        sheet.across.x = sheet.size.x, sheet.along[up] = sheet.size.y;
        for (const LaidHole& hole : holes) sheet.holes.push_back({hole.low - corner, hole.high - corner});
    }
    return laid;
}

}  // namespace

const Recipe* LayFlatPiece(std::string_view model, Vec2 size, const std::vector<LaidHole>& holes) {
    const Recipe* piece = FindRecipe(model);
    if (!piece) return nullptr;
    const auto number = [](float value) { return std::to_string(std::lround(value * 1000)) + " "; };
    std::string key = std::string(model) + " " + number(size.x) + number(size.y);
    for (const LaidHole& hole : holes)
        key += number(hole.low.x) + number(hole.low.y) + number(hole.high.x) + number(hole.high.y);
    return FindLaidRecipe(key, [&] { return LayPieces(*piece, key, size, holes); });
}

const Recipe* LayRow(std::string_view model, float length) {
    const Recipe* piece = FindRecipe(model);
    if (!piece) return nullptr;
    const std::string key = std::string(model) + " row " + std::to_string(std::lround(length * 1000));
    return FindLaidRecipe(key, [&] {
        Laid laid{EmptyLike(*piece, key), nullptr};
        Recipe& row = laid.recipe;
        const float width = std::max(std::round(piece->bounds.Size().x), 1.0f);
        const int count = std::max(int(std::lround(length / width)), 1);
        const float stretch = length / (width * float(count));
        for (int i = 0; i < count; ++i)
            for (const RecipeNode& node : piece->nodes) {
                if (node.shape.kind == ShapeKind::None) continue;
                RecipeNode copy = node;
                copy.parent = -1;
                const float middle = (float(i) + 0.5f) * width * stretch - length / 2;
                copy.shape.at += node.position;
                copy.shape.at.x = copy.shape.at.x * stretch + middle;
                if (node.shape.turn == Vec3(0)) copy.shape.size.x *= stretch;
                row.fixtures.push_back(std::move(copy));
            }
        return laid;
    });
}

const Sheet* FindSheet(const Recipe& recipe) {
    const std::lock_guard lock(laidMutex);
    const auto found = allLaid.find(recipe.name);
    return found == allLaid.end() || &found->second.recipe != &recipe ? nullptr : found->second.sheet.get();
}

}  // namespace engine
