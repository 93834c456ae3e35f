#pragma once
#include "engine/assets/Asset.h"

#include <string_view>

// A typeface by the name that the game uses for it. Characters that it lacks come from others that have them, so every
// font shows every language.
class Font : public Asset {
public:
    static const Ptr<Font>& Default();
    static Ptr<Font> Find(std::string_view name);                 // none for unknown names

    // All lengths are for size 1 and grow with the size.
    float GetAscent() const;
    float GetLineHeight() const;
    float GetAdvance(char32_t character, bool bold = false) const;
    float GetKerning(char32_t left, char32_t right, bool bold = false) const;

    struct Look;                                                  // its files, in Font.cpp
    explicit Font(std::string_view name, const Look& look) : Asset(std::string(name)), m_look(look) {}
    const Look& GetLook() const { return m_look; }

private:
    const Look& m_look;
};
