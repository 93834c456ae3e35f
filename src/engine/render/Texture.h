#pragma once
#include "engine/assets/Asset.h"
#include "engine/core/Math.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

struct CardTexture;
class PaintingAhead;

// A picture. The graphics card gets its copy when it is first drawn, and a new one after a change.
class Texture : public Asset {
public:
    Texture(int width, int height, Color color = {0, 0, 0, 0});
    ~Texture() override;

    // Its pixels are made when somebody first needs them, on any thread: many pictures are named, and few shown.
    static Ptr<Texture> MakeLater(int width, int height, std::function<std::vector<uint32_t>()> paint);
    // The same for what may take longer than a frame: a thread begins at once. What nobody has needed for half a minute is let go,
    // and made again when it is looked for; shapes, of which others are made, stay.
    enum class Unneeded { LetGo, Keep };
    static Ptr<Texture> MakeAhead(int width, int height, std::function<std::vector<uint32_t>()> paint, Unneeded unneeded = Unneeded::LetGo);
    // For what will soon be seen: a thread makes again what was let go.
    void PaintAhead() const;
    // PNG, JPEG and whatever else SDL_image reads. None when unreadable or beyond 8192 pixels a side.
    static Ptr<Texture> Decode(std::string_view bytes, std::string name = {});
    // A picture that a camera draws on.
    static Ptr<Texture> MakeTarget(int width, int height);
    // Shown, boldly, in the place of a picture that cannot be had.
    static Ptr<Texture> Missing();

    int GetWidth() const { return m_width; }
    int GetHeight() const { return m_height; }
    Vector2 GetSize() const { return {float(m_width), float(m_height)}; }
    bool IsTarget() const { return m_target; }

    // False while a thread makes them, which begins with this question if it has to: whoever asks for them now waits for it.
    bool HasPixels() const;
    // Row by row from the top, 0xAARRGGBB. Targets hold none.
    const std::vector<uint32_t>& GetPixels() const
    {
        if (m_isToBePainted) Paint();
        return m_pixels;
    }
    size_t CountPixelsInMemory() const;
    void SetPixels(std::vector<uint32_t> pixels);
    Color GetPixel(int x, int y) const;
    std::string EncodePng() const;
    // The same picture with less colour, in steps of a quarter, and halved in size a few times: what is drawn much smaller
    // than it is would flicker. Made once and kept.
    Texture& GetVariant(float saturation, int halvings);
    static uint32_t Changes() { return s_changes; } // of the pixels of any texture after its making

private:
    friend class Atlas;
    friend class Painter;

    void Paint() const;
    Texture* FindVariant(float saturation, int halvings); // none before it is made

    int m_width, m_height;
    bool m_target = false;
    mutable std::vector<uint32_t> m_pixels;
    mutable std::function<std::vector<uint32_t>()> m_paint;
    mutable std::atomic<bool> m_isToBePainted = false;
    std::shared_ptr<PaintingAhead> m_ahead; // by a thread; none for others
    uint32_t m_version = 0;
    std::unique_ptr<CardTexture> m_card;
    std::vector<std::pair<int, Ptr<Texture>>> m_variants;
    static inline uint32_t s_changes = 0;
};
