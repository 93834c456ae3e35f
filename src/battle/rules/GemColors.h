#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/Math.h"

// How the six colours look; every other gem type is white and has no name.
struct GemColors {
    GemType type;
    Color onText, plain;
    std::string_view digits; // hexadecimal
    std::string_view nameKey;
};
const GemColors& ColorsOf(GemType type);
