#pragma once
#include "engine/core/Math.h"

#include <cstdint>
#include <vector>

class Texture;
struct CardPage;

// Red, green, blue, alpha, as the graphics card takes them.
struct PaintColor {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    PaintColor() = default;
    PaintColor(const Color& color) : r(Byte(color.r)), g(Byte(color.g)), b(Byte(color.b)), a(Byte(color.a)) {}
    bool operator==(const PaintColor&) const = default;
    static uint8_t Byte(float value) { return uint8_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); }
};

struct MeshVertex {
    Vector2 position;
    PaintColor color;
    Vector2 uv;
};

// Where a picture lies on a page of the graphics card.
struct CardArea {
    const CardPage* page = nullptr;
    Vector2 min, max; // texture coordinates of the lower left and the upper right corner

    Vector2 At(Vector2 fraction) const { return {min.x + (max.x - min.x) * fraction.x, min.y + (max.y - min.y) * fraction.y}; }
};

enum class Blend : uint8_t { Normal, Add, Opaque };

// What a graphic looks like: quads, each of four corners in a row, each run of them from one page.
struct QuadMesh {
    struct Run {
        const CardPage* page;
        Blend blend;
        uint32_t end; // the vertex after its last
        bool operator==(const Run&) const = default;
    };
    std::vector<MeshVertex> vertices;
    std::vector<Run> runs;
    float pixelsPerUnit = 1; // on the screen
    bool fitsScale = false;  // made for that many only
    bool isText = false;     // its corners lie on whole pixels, as seen from the origin
    bool isWorld = false;    // moves smoothly: nothing is brought to whole pixels

    void Clear()
    {
        vertices.clear();
        runs.clear();
        fitsScale = isText = isWorld = false;
    }
    // Corners: lower left, upper left, upper right, lower right.
    void Add(const CardPage* page, const MeshVertex (&corners)[4], Blend blend = Blend::Normal);
    void Add(const CardArea& area, const Rect& place, PaintColor color) { Add(area, place, {0, 0, 1, 1}, color); }
    void Add(const CardArea& area, const Rect& place, const Rect& part, PaintColor color); // part: fractions of the area
    // The same, repeated where the part reaches beyond the area.
    void AddRepeated(const CardArea& area, const Rect& place, const Rect& part, PaintColor color);
    void AddPlain(const Rect& place, PaintColor color);
};
