#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/ui/Area.h"
#include "engine/ui/TextLayout.h"

struct ImDrawList;
struct ImDrawListSharedData;

namespace engine {

/// Converts from units to pixels of the screen (y downwards), also for a plane that stands in the world and is seen in
/// perspective.
struct Placing {
    glm::mat3 matrix{1};

    Vec2 operator*(Vec2 p) const {
        const Vec3 seen = matrix * Vec3(p, 1);
        return Vec2(seen) / seen.z;
    }
    Placing operator*(const Placing& inner) const { return {matrix * inner.matrix}; }
    /// Pixels per unit at that point.
    float Scale(Vec2 at = Vec2(0)) const;
    static Placing Scaled(float scale, Vec2 origin = Vec2(0)) {
        return {{scale, 0, 0, 0, scale, 0, origin.x, origin.y, 1}};
    }
};

inline Color Faded(Color color, float alpha) { return {color.r, color.g, color.b, color.a * alpha}; }

enum class TextAlign { Left, Center, Right };

struct TextStyle {
    float size = 22;
    Color color;
    float outline = 0;  // width round the letters
    Color outlineColor;
    TextAlign align = TextAlign::Center;
    bool isHeavy = true;
};

/// Paints the simple shapes of which the interface consists: rounded rectangles, circles, letters, pictures. The same
/// object is used in every frame and keeps its memory, so that most frames allocate nothing.
class Painter {
public:
    Painter();
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    /// Removes everything that was painted before. `screen` is the size of the screen in pixels.
    void Begin(Vec2 screen);
    /// Ends painting. Drawing() then contains everything in pixels.
    void End();

    /// Sets the conversion and the opacity for everything that is painted from now on.
    void Place(const Placing& placing, float opacity = 1);
    /// Until Unclip(), only what lies inside the area is visible. The area is a rectangle along the screen's edges,
    /// also when painting is turned.
    void Clip(Area area);
    void Unclip();

    void Fill(Area area, float radius, Color color) { Fill(area, radius, color, color); }
    /// With a colour gradient from top to bottom.
    void Fill(Area area, float radius, Color top, Color bottom);
    void Stroke(Area area, float radius, Color color, float width);
    void Circle(Vec2 center, float radius, Color color) { Circle(center, radius, color, color); }
    void Circle(Vec2 center, float radius, Color top, Color bottom);
    /// Part of a ring, in turns clockwise from the top. `radius` is the middle of its line.
    void Ring(Vec2 center, float radius, float width, Color color, float from = 0, float to = 1);
    void Line(Vec2 from, Vec2 to, Color color, float width);
    void Triangle(Vec2 a, Vec2 b, Vec2 c, Color color);
    void Triangle(Vec2 a, Vec2 b, Vec2 c, Color colorA, Color colorB, Color colorC);
    /// Corners in clockwise order.
    void Polygon(const Vec2* corners, int count, Color color);
    /// The soft shadow of a rounded rectangle; `darkest` is the colour in its middle.
    void Shadow(Area area, float radius, float blur, float down, Color darkest);
    /// Beams that vanish outwards; `turn` in degrees.
    void Rays(Vec2 center, float radius, int count, float turn, Color color);

    /// One or more lines; `at` is the middle of the text's height, and its left, centre or right by `align`.
    void Text(Vec2 at, std::string_view text, const TextStyle& style);
    void Text(Vec2 at, const TextLayout& layout, const TextStyle& style);

    /// A model's picture or a sign ("sign_paw"), as large as fits. `edge` is the width of a sticker's white edge.
    /// `tint` multiplies; its alpha is the picture's. What a camera sees ("camera_...") fills the whole area.
    void Picture(Area area, std::string_view name, float edge = 0, Color tint = {}, float radius = 0);
    static bool HasPicture(std::string_view name);
    /// A texture of any kind, with corner radius; upper left and lower right of what is shown.
    void Texture(Area area, unsigned texture, Vec2 uv0, Vec2 uv1, float radius = 0, Color tint = {});

    /// For the code that puts it on the screen.
    ImDrawList* Drawing() { return list; }

private:
    void Settle();
    uint32_t Packed(Color color) const;
    void Shade(int first, float from, float to, Color top, Color bottom);
    void Letters(const TextLayout& layout, Vec2 at, const TextStyle& style, Vec2 offset, uint32_t color, bool isMarked);

    ImDrawListSharedData* shared;
    ImDrawList* list;
    Placing placing;
    float opacity = 1;
    int settled = 0;  // the first so many vertices are already converted to pixels
    TextLayout scratch;
};

}  // namespace engine
