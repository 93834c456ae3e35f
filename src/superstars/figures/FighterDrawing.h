#pragma once
#include "engine/core/Math.h"

#include <string>

struct FighterLook;

// Draws superstars as texts in SVG, from one drawing of their pieces: content/Art/Fighter.svg.
class FighterDrawing {
public:
    // All pieces, and below them their outlines. The head is there once more for each other mood.
    static constexpr float kWidth = 512, kHeight = 304;
    static constexpr Vector2 kHeadInPain{316, 282}, kHeadInJoy{446, 282}; // their necks
    static std::string Sheet(const FighterLook& look, float pixelsPerUnit);

    enum class Ground { None, ClassColor };
    static std::string Portrait(const FighterLook& look, int pixels, Ground ground, bool downToTheHips = false);

    static Color ClassColor(std::string_view color); // of grounds behind superstars
};
