#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "Fuzz.h"

#include <cstdlib>

// Dates, numbers, patterns and translated texts come from tables and servers too.
FUZZ
{
    const std::string_view first = bytes.substr(0, bytes.find('\n')), rest = bytes.substr(std::min(first.size() + 1, bytes.size()));
    DateTime date;
    DateTime::TryParse(first, date);
    DateTime::TryParseExact(first, rest, date);
    double number;
    TryParseNumber(first, number);
    Format(first, number, date, rest);
    if (FromUtf16(ToUtf16(ToUpper(first))) != ToUpper(first)) abort();
    NumberText(number, rest);
}
