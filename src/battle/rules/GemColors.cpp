#include "battle/rules/GemColors.h"

const GemColors& ColorsOf(GemType type)
{
    static constexpr GemColors rows[] = {
        {GemType::Black, {0.67f, 0.71f, 0.8f, 1}, {0.5f, 0.5f, 0.5f, 1}, "AAB4CC", "!!GEM_BLACK"},
        {GemType::Red, {1, 0.45f, 0.4f, 1}, {1, 0, 0, 1}, "FF7A6B", "!!GEM_RED"},
        {GemType::Blue, {12 / 255.0f, 202 / 255.0f, 1, 1}, {0, 0, 1, 1}, "6FA8FF", "!!GEM_BLUE"},
        {GemType::Green, {104 / 255.0f, 1, 0, 1}, {0, 1, 0, 1}, "5FE06A", "!!GEM_GREEN"},
        {GemType::Yellow, {1, 0.92156863f, 0.015686275f, 1}, {1, 0.92156863f, 0.015686275f, 1}, "FFFF00", "!!GEM_YELLOW"},
        {GemType::Purple, {226 / 255.0f, 90 / 255.0f, 1, 1}, {0.5f, 0, 0.5f, 1}, "C98AFF", "!!GEM_PURPLE"},
        {GemType::None, {1, 1, 1, 1}, {1, 1, 1, 1}, "FFFFFF", ""},
    };
    const GemColors* row = rows;
    while (row->type != type && row->type != GemType::None) ++row;
    return *row;
}
