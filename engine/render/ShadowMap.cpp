#include "engine/render/ShadowMap.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"

namespace engine {

namespace {
constexpr float DEPTH = 24;            // metres; the shader's biases belong to it
constexpr float NOTHING = 2;           // a depth beyond the map's end
constexpr float ROUNDING = 0.0001f;    // more than the rounding error of a 16-bit depth
constexpr int SPARE_TEXELS = 64 * 64;  // two areas are joined when that copies at most this many texels too many
}  // namespace

static unsigned CreateDepths(int texels, int slices) {
    const unsigned texture = CreateTexture(Texel::Depth, texels, texels, nullptr, slices);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    return texture;
}

void ShadowMap::Layer::Create(unsigned depths, int slice) {
    texture = depths;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, texture, 0, slice);
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
}

void ShadowMap::Layer::Delete() const {
    DeleteTexture(texture);
    glDeleteFramebuffers(1, &framebuffer);
}

void ShadowMap::Layer::Clear(int texels) {
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glClear(GL_DEPTH_BUFFER_BIT);
    Renderer::counts.clearedBytes += int64_t(texels) * texels * 2;
    free.assign(size_t(CELLS) * CELLS, NOTHING);
}

void ShadowMap::Create(int newTexels, int slices) {
    texels = newTexels;
    shown.Create(CreateDepths(texels, slices), 0);
    freeTexture = CreateTexture(Texel::Number, CELLS, CELLS);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_BORDER);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_BORDER);
    const float beyond[] = {NOTHING, 0, 0, 0};
    glTexParameterfv(GL_TEXTURE_2D, GL_TEXTURE_BORDER_COLOR, beyond);
}

void ShadowMap::CreateBehind(const ShadowMap& front) {
    texels = front.texels;
    shown.Create(front.shown.texture, 1);
}

void ShadowMap::Delete() {
    shown.Delete();
    resting.Delete();
    DeleteTexture(freeTexture);
}

void ShadowMap::Look(Vec3 towards, Vec3 up, Vec3 center, float reach, float newBlur) {
    // The map follows the player in steps. They are whole texels, or the shadows' edges would flicker while the player
    // walks. They are long, because things at rest must be drawn anew after each step.
    const float step = reach / 8;
    const Mat4 view = glm::lookAtLH(towards * DEPTH * 0.5f, Vec3(0), up);
    center = glm::round(Vec3(view * Vec4(center, 1)) / step) * step;
    place = glm::orthoLH_NO(-reach, reach, -reach, reach, 0.0f, DEPTH) *
            glm::translate(Mat4(1), Vec3(0, 0, DEPTH * 0.5f) - center) * view;
    blur = newBlur / (2 * reach);
    steepness = 4 * reach * reach / DEPTH;
}

Mat4 ShadowMap::ReadPlace() const {
    return glm::translate(Mat4(1), Vec3(0.5f)) * glm::scale(Mat4(1), Vec3(0.5f)) * place;
}

void ShadowMap::BeginResting() {
    if (!resting.texture) resting.Create(CreateDepths(texels, 1), 0);
    glViewport(0, 0, texels, texels);
    resting.Clear(texels);
    isResting = true;
    showsResting = false;
}

void ShadowMap::BeginMoving(bool hasResting) {
    glViewport(0, 0, texels, texels);
    isResting = false;
    if (hasResting) {
        glBindFramebuffer(GL_FRAMEBUFFER, shown.framebuffer);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, resting.framebuffer);
        if (showsResting)
            for (const Area& area : touched) TakeBack(area);
        else
            TakeBack({{0, 0}, {texels, texels}});
        shown.free = resting.free;
    } else {
        shown.Clear(texels);
    }
    showsResting = hasResting;
    touched.clear();
}

void ShadowMap::TakeBack(Area area) const {
    glBlitFramebuffer(area.low.x, area.low.y, area.high.x, area.high.y, area.low.x, area.low.y, area.high.x,
                      area.high.y, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
    Renderer::counts.copiedBytes += int64_t(area.Size()) * 2;
}

void ShadowMap::Add(std::span<const NodeBox> boxes, std::span<const Vec4> skinRows) {
    Vec2 low(1), high(0);
    const Mat4 toMap = ReadPlace();
    for (const NodeBox& part : boxes) {
        const Vec4* const rows = &skinRows[size_t(part.node) * 3];
        if (!part.isSolid || (rows[0] == Vec4(0) && rows[1] == Vec4(0))) continue;  // glass, or hidden
        const Mat4 fromRest = toMap * glm::transpose(Mat4(rows[0], rows[1], rows[2], Vec4(0, 0, 0, 1)));
        const Vec3 half = glm::max(part.box.Size() * 0.5f, Vec3(0.0005f));
        const Vec3 middle(fromRest * Vec4(part.box.Center(), 1));
        const glm::mat3 sides(Vec3(fromRest[0]) * half.x, Vec3(fromRest[1]) * half.y, Vec3(fromRest[2]) * half.z);
        const Vec3 reach = glm::abs(sides[0]) + glm::abs(sides[1]) + glm::abs(sides[2]);
        low = glm::min(low, Vec2(middle - reach)), high = glm::max(high, Vec2(middle + reach));
        Darken(middle, sides, reach);
    }
    if (isResting) return;
    const Area area{glm::max(glm::ivec2(glm::floor(low * float(texels))) - 1, 0),
                    glm::min(glm::ivec2(glm::ceil(high * float(texels))) + 1, texels)};
    if (area.low.x < area.high.x && area.low.y < area.high.y) AddArea(area);
}

/// Each cell learns how deep the light falls before it meets a box: where it has entered all three pairs of sides.
void ShadowMap::Darken(Vec3 middle, const glm::mat3& sides, Vec3 reach) {
    if (std::abs(glm::determinant(sides)) < 1e-20f) return;  // flat: it casts no shadow
    const float margin = blur + 1.5f / float(texels), spread = 0.5f / CELLS + margin;
    const glm::ivec2 first = glm::max(glm::ivec2(glm::floor((Vec2(middle - reach) - margin) * float(CELLS))), 0);
    const glm::ivec2 last = glm::min(glm::ivec2(glm::floor((Vec2(middle + reach) + margin) * float(CELLS))), CELLS - 1);
    const glm::mat3 rows = glm::transpose(glm::inverse(sides));
    std::vector<float>& free = (isResting ? resting : shown).free;
    for (int y = first.y; y <= last.y; ++y)
        for (int x = first.x; x <= last.x; ++x) {
            const Vec2 at = (Vec2(x, y) + 0.5f) / float(CELLS) - Vec2(middle);
            float enters = -reach.z, leaves = reach.z;
            for (int i = 0; i < 3; ++i) {
                const Vec3 row = rows[i];
                const float steep = std::abs(row.z);
                if (steep < 1e-3f) continue;  // the light runs parallel to this pair of sides
                const float between = -(row.x * at.x + row.y * at.y) / row.z;
                const float room = (1 + (std::abs(row.x) + std::abs(row.y)) * spread) / steep;
                enters = std::max(enters, between - room), leaves = std::min(leaves, between + room);
            }
            if (enters > leaves) continue;
            float& depth = free[size_t(y * CELLS + x)];
            depth = std::min(depth, middle.z + enters - ROUNDING);
        }
}

/// Joins areas where that hardly makes them bigger.
void ShadowMap::AddArea(Area area) {
    for (size_t i = 0; i < touched.size();) {
        const Area joined{glm::min(area.low, touched[i].low), glm::max(area.high, touched[i].high)};
        if (joined.Size() > area.Size() + touched[i].Size() + SPARE_TEXELS) {
            ++i;
            continue;
        }
        area = joined;
        touched[i] = touched.back();
        touched.pop_back();
        i = 0;
    }
    touched.push_back(area);
}

void ShadowMap::Bind(int unit) const {
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D_ARRAY, shown.texture);
    glActiveTexture(GL_TEXTURE0);  // or the next texture that is made would take this one's place
}

void ShadowMap::BindFree(int unit) const {
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D, freeTexture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, CELLS, CELLS, GL_RED, GL_FLOAT, shown.free.data());
    glActiveTexture(GL_TEXTURE0);
}

}  // namespace engine
