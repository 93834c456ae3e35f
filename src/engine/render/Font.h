#pragma once
#include "engine/assets/Asset.h"

#include <string_view>

struct FontLook;

// A typeface by the name that the game uses for it. Characters that it lacks come from others that have them, so every
// font shows every language.
class Font : public Asset {
public:
    Font(std::string name, const FontLook& look) : Asset(std::move(name)), m_look(look) {}

    static const Ptr<Font>& Default();
    // None for unknown names. The Japanese and Korean editions, "..._JA" and "..._KO", are fonts of their own.
    static Ptr<Font> Find(std::string_view name);

    // Lengths for size 1.
    float GetAscent() const;
    float GetLineHeight() const;

    const FontLook& GetLook() const { return m_look; }

private:
    const FontLook& m_look;
};
