#pragma once
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"

#include <cstdint>
#include <string_view>
#include <vector>

class Face;
class Font;
class Sprite;

// How a text is to be set, before its tags change anything.
struct TextStyle {
    Ptr<Font> font;
    float size = 14;
    float width = 0; // wraps there; 0: only where the text says so
    float lineSpacing = 1;
    bool bold = false, italic = false, tags = true;
    bool operator==(const TextStyle&) const = default;
};

// Where each character of a text stands.
struct TextLayout {
    struct Character {
        char32_t code;
        uint32_t source; // its first byte in the text
        float x;         // of the pen, from the start of its line
        float advance;
        float size;
        const Face* face; // none for sprites and blanks
        uint16_t tint;    // of `tints`
        uint16_t sprite;  // of `sprites`
        bool fakeBold;
    };
    struct Line {
        uint32_t first, end;
        float width; // without the blanks at its end
        float ascent, height;
        float y;        // of its upper edge, from the top of the text downwards
        uint32_t begin; // its bytes in the text, up to the line break or the next line
        uint32_t finish;
    };
    std::vector<Character> characters;
    std::vector<Line> lines;                   // at least one
    std::vector<Color> tints{{1, 1, 1, 1}};    // 0: the text's own colour
    std::vector<Ptr<Sprite>> sprites{nullptr}; // 0: none
    float width = 0, height = 0;
    bool brokeWord = false; // a word was too long for a line

    void Set(std::string_view text, const TextStyle& style);
};
