#include "battle/board/GemPicture.h"

#include "engine/assets/Content.h"
#include "engine/core/Map.h"
#include "engine/render/Sprite.h"

namespace {
// A few sizes of each gem. A window that is being resized asks for many, so they start anew at times.
class Drawings {
public:
    template <class Make>
    Ptr<Sprite> Find(const Ptr<Sprite>& picture, int pixels, Make make)
    {
        if (!picture || pixels <= 0) return picture;
        const std::string key = picture->GetName() + "@" + std::to_string(pixels);
        if (const Ptr<Sprite>* known = m_drawn.Find(key)) return *known;
        constexpr int kMost = 60;
        if (m_drawn.Count() >= kMost) m_drawn.clear();
        return m_drawn.Set(key, make());
    }

private:
    Map<std::string, Ptr<Sprite>> m_drawn;
};
} // namespace

// The drawing with another size in its first line.
static std::string Resized(const std::string& drawing, int pixels)
{
    const size_t width = drawing.find("width=\""), box = drawing.find("viewBox");
    if (width == std::string::npos || box == std::string::npos || width > box) return {};
    const std::string side = std::to_string(pixels);
    return drawing.substr(0, width) + "width=\"" + side + "\" height=\"" + side + "\" " + drawing.substr(box);
}

Ptr<Sprite> DrawnFor(const Ptr<Sprite>& picture, int pixels)
{
    static Drawings drawings;
    return drawings.Find(picture, pixels, [&] {
        std::string drawing;
        Ptr<Texture> texture;
        if (Content::Read(picture->GetName(), ".svg", drawing) && !(drawing = Resized(drawing, pixels)).empty())
            texture = Texture::Decode(drawing, picture->GetName());
        return texture ? New<Sprite>(texture, picture->GetName()) : picture;
    });
}

Ptr<Sprite> SilhouetteFor(const Ptr<Sprite>& picture, int pixels)
{
    static Drawings silhouettes;
    return silhouettes.Find(picture, pixels, [&] {
        const Ptr<Texture>& drawn = DrawnFor(picture, pixels)->GetTexture();
        std::vector<uint32_t> shape = drawn->GetPixels();
        for (uint32_t& pixel : shape) pixel |= 0xffffff;
        const auto texture = New<Texture>(drawn->GetWidth(), drawn->GetHeight());
        texture->SetPixels(std::move(shape));
        return New<Sprite>(texture, picture->GetName());
    });
}
