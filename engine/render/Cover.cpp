#include "engine/render/Cover.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {
constexpr float NEAREST = 0.05f;  // metres before the eyes
}

void Cover::Begin(const Mat4& newView, const Mat4& newProjection) {
    view = newView, projection = newProjection;
    frustum = Frustum(projection * view);
    nearness.fill(0);
    planes.clear();
    const glm::mat3 axes = glm::transpose(glm::mat3(view));
    eye = -(axes * Vec3(view[3]));
    right = axes[0] * (2 / (projection[0][0] * WIDTH)), up = axes[1] * (2 / (projection[1][1] * HEIGHT));
    ahead = axes[2] - axes[0] * ((1 + projection[2][0]) / projection[0][0]) -
            axes[1] * ((1 + projection[2][1]) / projection[1][1]);
}

Vec2 Cover::ToCells(Vec3 seen) const {
    const Vec2 at = Vec2(projection[0][0] * seen.x, projection[1][1] * seen.y) / seen.z + Vec2(projection[2]);
    return (at + 1.0f) * 0.5f * Vec2(WIDTH, HEIGHT);
}

void Cover::Outline(Vec3 corner, Vec3 across, Vec3 along, std::vector<Vec2>& into) const {
    into.clear();
    const Vec3 corners[] = {corner, corner + across, corner + across + along, corner + along};
    Vec3 last(view * Vec4(corners[3], 1));
    for (const Vec3 next : corners) {
        const Vec3 seen(view * Vec4(next, 1));
        if ((last.z < NEAREST) != (seen.z < NEAREST))
            into.push_back(ToCells(last + (seen - last) * ((NEAREST - last.z) / (seen.z - last.z))));
        if (seen.z >= NEAREST) into.push_back(ToCells(seen));
        last = seen;
    }
}

void Cover::Add(const Sheet& sheet, const Mat4& place) {
    const Vec3 corner(place * Vec4(sheet.corner, 1));
    const Vec3 across(place * Vec4(sheet.across, 0)), along(place * Vec4(sheet.along, 0));
    Outline(corner, across, along, outline);
    if (outline.size() < 3) return;
    holes.clear();
    for (const LaidHole& hole : sheet.holes) {
        const Vec2 low = hole.low / sheet.size, size = (hole.high - hole.low) / sheet.size;
        Outline(corner + across * low.x + along * low.y, across * size.x, along * size.y, holeOutline);
        if (holeOutline.empty()) continue;
        Vec2 from(1e9f), to(-1e9f);
        for (const Vec2 at : holeOutline) from = glm::min(from, at), to = glm::max(to, at);
        holes.push_back({glm::ivec2(glm::floor(glm::clamp(from, -1.0f, 1e4f))) - 1,
                         glm::ivec2(glm::ceil(glm::clamp(to, -1.0f, 1e4f))) + 1});
    }

    // Along a row, 1 / distance grows evenly.
    const Vec3 front = glm::cross(across, along);
    const float off = glm::dot(front, corner - eye);
    if (std::abs(off) < 1e-5f) return;  // seen from its edge
    const Vec3 towards = off > 0 ? -front : front;
    planes.emplace_back(towards, -glm::dot(towards, corner));
    const uint16_t index = uint16_t(planes.size() - 1);
    const float start = glm::dot(front, ahead) / off;
    const float perX = glm::dot(front, right) / off, perY = glm::dot(front, up) / off;
    const float farthest = -(std::abs(perX) + std::abs(perY)) / 2;
    for (int y = 0; y < HEIGHT; ++y) {
        const float middle = float(y) + 0.5f;
        float from = 1e9f, to = -1e9f;
        for (size_t i = 0; i < outline.size(); ++i) {
            const Vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
            if ((a.y <= middle) == (b.y <= middle)) continue;
            const float x = a.x + (b.x - a.x) * ((middle - a.y) / (b.y - a.y));
            from = std::min(from, x), to = std::max(to, x);
        }
        if (from > to) continue;
        int x = int(std::ceil(std::clamp(from - 0.5f, 0.0f, float(WIDTH))));
        const int end = int(std::floor(std::clamp(to - 0.5f, -1.0f, WIDTH - 1.0f))) + 1;
        while (x < end) {
            int until = end, next = x;
            for (const Hole& hole : holes) {
                if (y < hole.low.y || y >= hole.high.y) continue;
                if (hole.low.x <= x && x < hole.high.x)
                    next = std::max(next, hole.high.x);
                else if (hole.low.x > x)
                    until = std::min(until, hole.low.x);
            }
            if (next > x) {
                x = next;
                continue;
            }
            const float rowStart = start + perX * 0.5f + perY * middle + farthest;
            for (; x < until; ++x) {
                const size_t cell = size_t(y) * WIDTH + size_t(x);
                const float here = rowStart + perX * float(x);
                if (here > nearness[cell]) nearness[cell] = here, sheetOf[cell] = index;
            }
        }
    }
}

bool Cover::Hides(const LookBounds& box, int cuts) const {
    if (!frustum.Sees(box)) return true;
    const auto isEachPartHidden = [&](int cutsLeft) {
        if (cutsLeft < 0) return false;
        const Vec3 size = box.Size();
        const int axis = size.x > size.y ? size.x > size.z ? 0 : 2 : size.y > size.z ? 1 : 2;
        LookBounds first = box, second = box;
        first.high[axis] = second.low[axis] = box.Center()[axis];
        return Hides(first, cutsLeft) && Hides(second, cutsLeft);
    };
    Vec2 corners[8];
    float low = 1e9f, high = -1e9f;
    for (int i = 0; i < 8; ++i) {
        const Vec3 seen(view * Vec4(i & 1 ? box.high.x : box.low.x, i & 2 ? box.high.y : box.low.y,
                                    i & 4 ? box.high.z : box.low.z, 1));
        if (seen.z < NEAREST) return isEachPartHidden(cuts - 1);  // reaches behind the camera, as floors do
        corners[i] = ToCells(seen);
        low = std::min(low, corners[i].y), high = std::max(high, corners[i].y);
    }

    // The cells that the box touches, and one more all round for those that a sheet fills only in part.
    const int first = int(std::floor(std::clamp(low, 0.0f, float(HEIGHT)))) - 1;
    const int last = int(std::floor(std::clamp(high, -1.0f, HEIGHT - 1.0f))) + 1;
    std::array<std::pair<float, float>, HEIGHT + 2> spans;
    for (int y = first; y <= last; ++y) spans[size_t(y + 1)] = {1e9f, -1e9f};
    for (int corner = 0; corner < 8; ++corner)
        for (const int side : {1, 2, 4}) {
            if (corner & side) continue;
            Vec2 from = corners[corner], to = corners[corner | side];
            if (from.y > to.y) std::swap(from, to);
            const float slope = (to.x - from.x) / std::max(to.y - from.y, 1e-4f);
            const int top = std::max(first, int(std::floor(std::max(from.y, -2.0f))) - 1);
            for (int y = top; y <= last && float(y) <= to.y + 1; ++y) {
                const float enters = from.x + slope * (std::clamp(float(y) - 1, from.y, to.y) - from.y);
                const float leaves = from.x + slope * (std::clamp(float(y) + 2, from.y, to.y) - from.y);
                auto& span = spans[size_t(y + 1)];
                span.first = std::min({span.first, enters, leaves});
                span.second = std::max({span.second, enters, leaves});
            }
        }
    int known = -1;  // the sheet of the last cell, which is that of most others too
    for (int y = std::max(first, 0); y <= std::min(last, HEIGHT - 1); ++y) {
        const auto [from, to] = spans[size_t(y + 1)];
        const int end = int(std::floor(std::clamp(to, -2.0f, float(WIDTH)))) + 1;
        const int start = std::max(int(std::floor(std::clamp(from, 0.0f, float(WIDTH)))) - 1, 0);
        for (int x = start; x <= std::min(end, WIDTH - 1); ++x) {
            const size_t cell = size_t(y) * WIDTH + size_t(x);
            if (nearness[cell] <= 0) return false;
            if (sheetOf[cell] == known) continue;
            known = sheetOf[cell];
            const Vec4 plane = planes[size_t(known)];
            const float middle = glm::dot(Vec3(plane), box.Center()) + plane.w;
            const float reach = glm::dot(glm::abs(Vec3(plane)), box.Size()) / 2;
            if (middle - reach > 0) return false;
            if (middle + reach > 0)
                return isEachPartHidden(
                    std::min(cuts, 3) -
                    1);  // the plane cuts the box, as a floor does with everything that stands on it
        }
    }
    return true;
}

bool Cover::Hides(std::span<const NodeBox> boxes, std::span<const Vec4> skinRows) const {
    return std::all_of(boxes.begin(), boxes.end(), [&](const NodeBox& part) {
        const Vec4* const rows = &skinRows[size_t(part.node) * 3];
        if (rows[0] == Vec4(0) && rows[1] == Vec4(0)) return true;  // not shown
        return Hides(part.box.Moved(glm::transpose(Mat4(rows[0], rows[1], rows[2], Vec4(0, 0, 0, 1)))));
    });
}

}  // namespace engine
