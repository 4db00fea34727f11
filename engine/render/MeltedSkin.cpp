#include "engine/render/MeltedSkin.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Lists.h"

namespace engine {

namespace {

/// Distance to a shape that stands somewhere in the resting model.
class Volume {
public:
    Volume(const RecipeShape& shape, const Mat4& node) : shape(shape) {
        const Mat4 place = node * shape.Matrix();
        toShape = glm::inverse(place);
        smallestScale =
            std::min({glm::length(Vec3(place[0])), glm::length(Vec3(place[1])), glm::length(Vec3(place[2]))});
        bounds.Add(shape, node);
        reach = glm::length(bounds.Size()) / 2;
        center = bounds.Center();
    }

    float Distance(Vec3 point) const { return shape.Distance(Vec3(toShape * Vec4(point, 1))) * smallestScale; }
    /// A lower bound of the distance, which is much quicker to compute.
    float AtLeast(Vec3 point) const { return glm::distance(point, center) - reach; }

    LookBounds bounds;

private:
    RecipeShape shape;
    Mat4 toShape;
    float smallestScale = 1, reach = 0;
    Vec3 center;
};

struct MeltedPart {
    int node;
    float blend;
    Volume volume;
};

/// The joined surface of one skin.
class MeltedField {
public:
    MeltedField(const Recipe& recipe, const std::string& skin) {
        for (size_t i = 0; i < recipe.nodes.size(); ++i) {
            const RecipeNode& node = recipe.nodes[i];
            if (!node.skin.empty() && node.skin == skin && node.shape.kind != ShapeKind::None)
                parts.push_back({int(i), node.blend, Volume(node.shape, RestBeforeScale(recipe, int(i)))});
        }
    }

    static Mat4 RestBeforeScale(const Recipe& recipe, int node) {
        return glm::scale(Mat4(1), Vec3(1 / recipe.scale)) * recipe.rest[size_t(node)];
    }

    float Distance(Vec3 point) const {
        float joined = 1e9f;
        for (const MeltedPart& part : parts) {
            // Skip parts that are too far away to change the result.
            if (joined < 1e8f && part.volume.AtLeast(point) > joined + part.blend) continue;
            const float distance = part.volume.Distance(point);
            if (part.blend <= 0 || joined > 1e8f) {
                joined = std::min(joined, distance);
                continue;
            }
            const float h = std::max(part.blend - std::abs(joined - distance), 0.0f) / part.blend;
            joined = std::min(joined, distance) - h * h * h * part.blend / 6;
        }
        return joined;
    }

    Vec3 Gradient(Vec3 p, float step) const {
        // Sampling at the corners of a tetrahedron takes four samples in place of six.
        const Vec3 a(1, -1, -1), b(-1, -1, 1), c(-1, 1, -1), d(1, 1, 1);
        return Normalized((a * Distance(p + a * step) + b * Distance(p + b * step) + c * Distance(p + c * step) +
                           d * Distance(p + d * step)) *
                          (0.25f / step));
    }

    std::vector<MeltedPart> parts;
};

/// Surface nets: one vertex in every cell that the surface crosses, a face round every crossed grid edge.
class SurfaceNet {
public:
    SurfaceNet(const MeltedField& field, float cell) : cell(cell) {
        LookBounds bounds;
        for (const MeltedPart& part : field.parts) bounds.Add(part.volume.bounds);
        low = bounds.low - 2.5f * cell;
        count = glm::ivec3(glm::ceil((bounds.Size() + 5.0f * cell) / cell)) + 1;
        values.resize(size_t(count.x) * size_t(count.y) * size_t(count.z));
        // Coarse pass first: whole blocks far from the surface need no exact distance.
        constexpr int block = 4;
        const float far = cell * block * 1.8f;
        for (int z = 0; z < count.z; z += block)
            for (int y = 0; y < count.y; y += block)
                for (int x = 0; x < count.x; x += block) {
                    const glm::ivec3 end = glm::min(glm::ivec3(x, y, z) + block, count);
                    const float middle = field.Distance(At(Vec3(x, y, z) + (block - 1) * 0.5f));
                    for (int k = z; k < end.z; ++k)
                        for (int j = y; j < end.y; ++j)
                            for (int i = x; i < end.x; ++i)
                                values[Index(i, j, k)] =
                                    std::abs(middle) > far ? middle : field.Distance(At(Vec3(i, j, k)));
                }
    }

    void Extract(std::vector<Vec3>& points, std::vector<std::array<uint32_t, 4>>& faces) const {
        std::vector<uint32_t> cells(values.size(), ~0u);
        for (int z = 0; z + 1 < count.z; ++z)
            for (int y = 0; y + 1 < count.y; ++y)
                for (int x = 0; x + 1 < count.x; ++x) {
                    Vec3 sum(0);
                    int crossings = 0;
                    for (int axis = 0; axis < 3; ++axis)
                        for (int other = 0; other < 4; ++other) {
                            glm::ivec3 a(x, y, z);
                            a[(axis + 1) % 3] += other & 1, a[(axis + 2) % 3] += other >> 1;
                            glm::ivec3 b = a;
                            ++b[axis];
                            const float va = values[Index(a.x, a.y, a.z)], vb = values[Index(b.x, b.y, b.z)];
                            if ((va < 0) == (vb < 0)) continue;
                            Vec3 p(a);
                            p[axis] += va / (va - vb);
                            sum += p;
                            ++crossings;
                        }
                    if (!crossings) continue;
                    cells[Index(x, y, z)] = uint32_t(points.size());
                    points.push_back(At(sum / float(crossings)));
                }
        for (int z = 1; z + 1 < count.z; ++z)
            for (int y = 1; y + 1 < count.y; ++y)
                for (int x = 1; x + 1 < count.x; ++x)
                    for (int axis = 0; axis < 3; ++axis) {
                        const glm::ivec3 a(x, y, z);
                        glm::ivec3 b = a, u(0), v(0);
                        ++b[axis], u[(axis + 1) % 3] = 1, v[(axis + 2) % 3] = 1;
                        const bool inside = values[Index(x, y, z)] < 0;
                        if (inside == (values[Index(b.x, b.y, b.z)] < 0)) continue;
                        const auto cellAt = [&](glm::ivec3 c) { return cells[Index(c.x, c.y, c.z)]; };
                        std::array<uint32_t, 4> face{cellAt(a - u - v), cellAt(a - v), cellAt(a), cellAt(a - u)};
                        if (!inside) std::swap(face[1], face[3]);
                        faces.push_back(face);
                    }
    }

private:
    size_t Index(int x, int y, int z) const {
        return (size_t(z) * size_t(count.y) + size_t(y)) * size_t(count.x) + size_t(x);
    }
    Vec3 At(Vec3 grid) const { return low + grid * cell; }

    float cell;
    Vec3 low;
    glm::ivec3 count;
    std::vector<float> values;
};

/// How much each part influences a point. The shares are smaller for parts that are farther away than the nearest one.
void ShareByDistance(const std::vector<MeltedPart>& parts, Vec3 point, float width, std::vector<float>& shares) {
    shares.resize(parts.size());
    float nearest = 1e9f;
    for (size_t i = 0; i < parts.size(); ++i) nearest = std::min(nearest, shares[i] = parts[i].volume.Distance(point));
    float sum = 0;
    for (float& share : shares) sum += share = std::exp(-(share - nearest) / width);
    for (float& share : shares) share /= sum;
}

void BindToNodes(const MeltedField& field, std::vector<float>& shares, MeltedSkin::Vertex& vertex) {
    ShareByDistance(field.parts, vertex.position, 0.014f, shares);
    std::array<size_t, 4> strongest{};
    std::array<float, 4> weight{};
    for (size_t i = 0; i < shares.size(); ++i)
        for (size_t k = 0; k < 4; ++k)
            if (shares[i] > weight[k]) {
                for (size_t m = 3; m > k; --m) weight[m] = weight[m - 1], strongest[m] = strongest[m - 1];
                weight[k] = shares[i], strongest[k] = i;
                break;
            }
    const float sum = weight[0] + weight[1] + weight[2] + weight[3];
    int left = 255;
    for (size_t k = 3; k > 0; --k) {
        vertex.nodes[k] = uint8_t(field.parts[strongest[k]].node);
        vertex.weights[k] = uint8_t(std::lround(255 * weight[k] / sum));
        left -= vertex.weights[k];
    }
    vertex.nodes[0] = uint8_t(field.parts[strongest[0]].node);
    vertex.weights[0] = uint8_t(std::clamp(left, 0, 255));
}

float SkinCell(const Recipe& recipe, const std::string& skin, float coarseness) {
    return recipe.cell * coarseness * (Contains(recipe.fineSkins, skin) ? 0.6f : 1.0f);
}

/// The skin that a painted node belongs to: its own or the nearest one above it.
const std::string& SkinOfNode(const Recipe& recipe, int node) {
    static const std::string none;
    for (; node >= 0; node = recipe.nodes[size_t(node)].parent)
        if (!recipe.nodes[size_t(node)].skin.empty()) return recipe.nodes[size_t(node)].skin;
    return none;
}

}  // namespace

MeltedSkin MeltSkin(const Recipe& recipe, const std::string& skin, float coarseness) {
    MeltedSkin mesh;
    const MeltedField field(recipe, skin);
    if (field.parts.empty()) return mesh;
    const float cell = SkinCell(recipe, skin, coarseness);
    std::vector<Vec3> points;
    std::vector<std::array<uint32_t, 4>> faces;
    SurfaceNet(field, cell).Extract(points, faces);

    // Corners are darkened by every skin of the model, not only by this one.
    std::vector<MeltedField> fields;
    for (const std::string& name : recipe.Skins()) fields.emplace_back(recipe, name);
    const float shadeReach = 0.16f / std::max(recipe.scale, 1.0f);

    std::vector<float> shares;
    for (const Vec3 start : points) {
        MeltedSkin::Vertex vertex;
        Vec3 p = start;
        for (int i = 0; i < 6; ++i) {
            const float distance = field.Distance(p);
            if (std::abs(distance) < cell * 0.001f) break;
            p -= 0.9f * distance * field.Gradient(p, cell * 0.1f);
        }
        vertex.position = p;
        vertex.normal = field.Gradient(p, cell * 0.2f);
        BindToNodes(field, shares, vertex);
        vertex.material = uint8_t(recipe.nodes[vertex.nodes[0]].material);
        float light = 0, weights = 0;
        for (int i = 1; i <= 5; ++i) {
            const float reach = shadeReach * float(i) / 5;
            float distance = 1e9f;
            for (const MeltedField& other : fields)
                distance = std::min(distance, other.Distance(p + vertex.normal * reach));
            light += Clamp01(distance / reach) / float(i);
            weights += 1.0f / float(i);
        }
        vertex.shade = uint8_t(std::lround(255 * light / weights));
        mesh.vertices.push_back(vertex);
    }
    for (const auto& face : faces) {
        // The shorter diagonal follows the surface better.
        const auto& v = mesh.vertices;
        const bool first = glm::distance(v[face[0]].position, v[face[2]].position) <
                           glm::distance(v[face[1]].position, v[face[3]].position);
        for (const std::array<int, 3> corner : first ? std::array{std::array{0, 1, 2}, std::array{0, 2, 3}}
                                                     : std::array{std::array{0, 1, 3}, std::array{1, 2, 3}})
            for (const int c : corner) mesh.triangles.push_back(face[size_t(c)]);
    }
    return mesh;
}

std::vector<Vec3> ColorSkin(const Recipe& recipe, const std::string& skin, const MeltedSkin& mesh,
                            const ColorSet* set) {
    const MeltedField field(recipe, skin);
    const Palette& palette = Palette::Get();
    const float cell = SkinCell(recipe, skin, 1);
    std::vector<Vec3> own;
    for (const MeltedPart& part : field.parts)
        own.push_back(ToLinear(palette.Find(recipe.nodes[size_t(part.node)].color, set)));

    struct Coat {
        Volume volume;
        Vec3 color;
        float softness;
    };
    std::vector<Coat> coats;
    const auto add = [&](const std::vector<PaintVolume>& list) {
        for (const PaintVolume& paint : list)
            if (SkinOfNode(recipe, paint.node) == skin)
                coats.push_back({Volume(paint.shape, MeltedField::RestBeforeScale(recipe, paint.node)),
                                 ToLinear(palette.Find(paint.color, set)), std::max(paint.softness, 0.9f * cell)});
    };
    const CoatPattern pattern = FindPattern(recipe, set ? set->pattern : "");
    add(pattern.under);
    add(recipe.paint);
    add(pattern.over);

    std::vector<Vec3> colors;
    std::vector<float> shares;
    for (const MeltedSkin::Vertex& vertex : mesh.vertices) {
        ShareByDistance(field.parts, vertex.position, std::max(0.003f, 0.45f * cell), shares);
        Vec3 color(0);
        for (size_t i = 0; i < shares.size(); ++i) color += own[i] * shares[i];
        for (const Coat& coat : coats) {
            if (coat.volume.AtLeast(vertex.position) > coat.softness) continue;
            const float t = Clamp01(0.5f - coat.volume.Distance(vertex.position) / (2 * coat.softness));
            color = glm::mix(color, coat.color, t * t * (3 - 2 * t));
        }
        colors.push_back(color);
    }
    return colors;
}

}  // namespace engine
