#include "engine/core/Log.h"
#include "engine/render/Font.h"
#include "engine/render/TextLayout.h"
#include "Fuzz.h"

#include <cstdlib>

// Names and chat lines of other players are laid out with their tags.
FUZZ
{
    SetLogLevel(Severity::None);
    TextLayout layout;
    layout.Set(bytes, {.font = Font::Default(), .width = 200});
    if (layout.lines.empty()) abort();
    for (const TextLayout::Character& character : layout.characters)
        if (character.source >= bytes.size() || character.tint >= layout.tints.size() || character.sprite >= layout.sprites.size()) abort();
}
