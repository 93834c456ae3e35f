#pragma once
#include "engine/render/Painter.h"
#include "engine/render/PictureMemory.h"
#include "engine/render/Raster.h"

#include <span>

// A picture that is drawn without a graphics card, by several threads. What has not changed since the last time stays.
class PlainPicture {
public:
    PlainPicture(int width, int height);
    void Paint(const std::vector<PaintItem>& items, const Color& background);
    void FetchMemory() const { m_pixels.Fetch(0, GetPixels().size()); }

    int GetWidth() const { return m_width; }
    int GetHeight() const { return m_height; }
    // 0xAARRGGBB, row by row from the top.
    std::span<const uint32_t> GetPixels() const { return {m_pixels.Get(), size_t(m_width) * size_t(m_height)}; }
    // What the last Paint has drawn.
    const std::vector<PixelRect>& GetChanged() const { return m_changed; }

private:
    void FindChanges(const std::vector<uint64_t>& looks);
    void Draw(const PixelRect& part);

    int m_width, m_height;
    uint32_t m_background = 0;
    PictureMemory m_pixels;        // first touched by the threads that draw
    std::vector<uint64_t> m_looks; // of each tile: a number that is mixed from all that lies on it
    std::vector<PixelRect> m_changed;
};
