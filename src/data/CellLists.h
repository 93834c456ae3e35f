#pragma once
#include "engine/core/List.h"

#include <string>
#include <string_view>

// A list that somebody has typed into one cell of a table: its items without blanks around them, and without empty ones.
List<std::string> SplitAndTrim(std::string_view cell, char separator);
