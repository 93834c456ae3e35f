#include "engine/render/Screen.h"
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

bool Screen::Save(const std::string& file)
{
    Ptr<Texture> shown = Capture();
    std::ofstream out(file, std::ios::binary);
    return shown && out << shown->EncodePng() && out.flush();
}
