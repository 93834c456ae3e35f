#include "engine/render/Screen.h"
#include "engine/core/Log.h"
#include "engine/render/Drawing.h"
#include "engine/render/Texture.h"
#include "engine/system/App.h"
#include <fstream>

int Screen::Width() { return App::Width(); }
int Screen::Height() { return App::Height(); }

Ptr<Texture> Screen::Capture()
{
    Drawing::DrawWhole();
    return Painter::Capture();
}

// The card's picture and our own of the same moment must look alike, but for a few edges.
static bool LooksLikeOurOwn(const Texture& shown)
{
    constexpr int kVisible = 13; // of 255
    Painter::DrawByOurselves(true);
    const Ptr<Texture> own = Screen::Capture();
    Painter::DrawByOurselves(false);
    const auto &a = shown.GetPixels(), &b = own->GetPixels();
    size_t different = a.size() == b.size() ? 0 : a.size();
    for (size_t i = 0; i < std::min(a.size(), b.size()); i++)
        for (int shift : {0, 8, 16})
            if (std::abs(int(a[i] >> shift & 255) - int(b[i] >> shift & 255)) > kVisible) {
                different++;
                break;
            }
    if (different * 1000 < a.size()) return true;
    LogError("The graphics card draws " + std::to_string(different) + " pixels otherwise than the game itself.");
    return false;
}

bool Screen::Save(const std::string& file)
{
    Ptr<Texture> shown = Capture();
    if (shown && Painter::HasWindow() && Painter::TakesAnyCard() && !LooksLikeOurOwn(*shown)) return false;
    std::ofstream out(file, std::ios::binary);
    return shown && out << shown->EncodePng() && out.flush();
}
