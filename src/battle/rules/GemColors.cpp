/*
 * Finds the colours, digits and name key of a gem type by walking a small constant table from the
 * top.
 */
#include "battle/rules/GemColors.h"

const GemColors& ColorsOf(GemType type)
{
    // As the gems are drawn: pure red, blue and green would shout beside them.
    static constexpr GemColors rows[] = {
        {GemType::Black, {0.67f, 0.71f, 0.8f, 1}, Color::FromBytes(0x6B, 0x76, 0x93), "AAB4CC", "!!GEM_BLACK"},
        {GemType::Red, {1, 0.45f, 0.4f, 1}, Color::FromBytes(0xD9, 0x36, 0x3E), "FF7A6B", "!!GEM_RED"},
        {GemType::Blue, {12 / 255.0f, 202 / 255.0f, 1, 1}, Color::FromBytes(0x2F, 0x74, 0xE0), "6FA8FF", "!!GEM_BLUE"},
        {GemType::Green, {104 / 255.0f, 1, 0, 1}, Color::FromBytes(0x2C, 0x9A, 0x62), "5FE06A", "!!GEM_GREEN"},
        {GemType::Yellow, {1, 0.92156863f, 0.015686275f, 1}, Color::FromBytes(0xE0, 0xA0, 0x20), "FFFF00", "!!GEM_YELLOW"},
        {GemType::Purple, {226 / 255.0f, 90 / 255.0f, 1, 1}, Color::FromBytes(0x8E, 0x4E, 0xC6), "C98AFF", "!!GEM_PURPLE"},
        {GemType::None, {1, 1, 1, 1}, {1, 1, 1, 1}, "FFFFFF", ""},
    };
    // The None row must stay last: it ends the walk for a type without a row, which would
    // otherwise run past the array.
    const GemColors* row = rows;
    while (row->type != type && row->type != GemType::None) ++row;
    // The rows are static, so the reference outlives the call.
    return *row;
}
