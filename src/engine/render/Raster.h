#pragma once
#include "engine/render/QuadMesh.h"

// Whole pixels; right and bottom lie outside.
struct PixelRect {
    int left = 0, top = 0, right = 0, bottom = 0;

    bool IsEmpty() const { return left >= right || top >= bottom; }
    bool Contains(const PixelRect& other) const
    {
        return left <= other.left && top <= other.top && right >= other.right && bottom >= other.bottom;
    }
    bool Meets(const PixelRect& other) const
    {
        return left < other.right && other.left < right && top < other.bottom && other.top < bottom;
    }
    PixelRect Cut(const PixelRect& other) const
    {
        return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right), std::min(bottom, other.bottom)};
    }
};

// Fills quads in plain memory, as a graphics card does: a pixel belongs to the quad in which its middle lies, so that neighbours
// neither overlap nor leave a gap. What a pixel becomes does not depend on the clip.
class Raster {
public:
    // 0xAARRGGBB, row by row from the top.
    struct Target {
        uint32_t* pixels;
        int width;
    };
    // The pixels around a quad's own.
    static PixelRect Around(const MeshVertex* quad);
    // Whether it hides all that lies below its pixels.
    static bool IsOpaque(const MeshVertex* quad, const CardPage& page, Blend blend);
    // The clip lies within the target.
    static void Draw(const Target& target, const PixelRect& clip, const MeshVertex* quad, const CardPage& page, Blend blend);
};
