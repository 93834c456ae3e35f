#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/List.h"

#include <optional>
#include <string>
#include <string_view>

// Readers for what somebody has typed into one cell of a table.

// The items of a list, without blanks around them, and without empty ones.
List<std::string> SplitAndTrim(std::string_view cell, char separator);

// A date without a zone is in UTC, like the server's clock with which it is compared. None for a text that is no date.
std::optional<DateTime> ReadUtcDate(std::string_view cell);
std::optional<DateTime> ReadOptionalUtcDate(std::string_view cell); // none for an empty text; throws for one that is no date
