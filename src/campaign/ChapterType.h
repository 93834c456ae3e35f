#pragma once
#include "engine/core/Enum.h"

// The difficulties of the campaign. Requests, tables and most operations pass them as plain numbers.
ENUM(ChapterType, Normal = 0, Hard, Hell)

// A number that names no difficulty counts as `otherwise`.
constexpr ChapterType ChapterTypeOf(int difficulty, ChapterType otherwise = ChapterType::Normal)
{
    return difficulty >= int(ChapterType::Normal) && difficulty <= int(ChapterType::Hell) ? ChapterType(difficulty) : otherwise;
}
