#pragma once
#include "engine/render/QuadMesh.h"

struct FT_FaceRec_;

// How a letter is cut out of its page: pixels, from the pen's place on the base line, y up.
struct Glyph {
    CardArea area;
    Rect place;
    bool colored = false; // an emoji keeps its own colours
};

// One font file.
class Face {
public:
    explicit Face(std::string file);
    Face(const Face&) = delete;
    ~Face();

    bool IsOpen() const { return m_file != nullptr; }
    bool Has(char32_t character) const;
    // For size 1.
    float GetAscent() const { return m_ascent; }
    float GetDescent() const { return m_descent; }
    float GetAdvance(char32_t character) const;
    float GetKerning(char32_t left, char32_t right) const;

    // A letter of this many pixels, its left edge moved right by `quarters` of a pixel, grown by `outline` quarters all round.
    // Bold is for files that have no bold sister.
    const Glyph& GetGlyph(char32_t character, int size, int quarters, int outline = 0, bool bold = false) const;

    // Larger letters are drawn from this size.
    static constexpr int kLargestSize = 200;

private:
    Glyph Cut(char32_t character, int size, int quarters, int outline, bool bold) const;

    Glyph CutPicture(char32_t character, int size) const;

    FT_FaceRec_* m_file = nullptr;
    bool m_colored = false; // holds pictures
    float m_unit = 1;
    float m_ascent = 0.95f, m_descent = 0.25f;
    struct Memory;
    std::unique_ptr<Memory> m_memory;
};

// The files of a typeface: regular, bold, italic, both.
struct FontLook {
    std::string_view files[4];
};

// The file that has a character: the font's own, or the first other one. Never none.
const Face& FaceFor(const FontLook& look, bool bold, bool italic, char32_t character);
