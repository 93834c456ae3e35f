#include "data/Cells.h"
#include "engine/core/Text.h"

List<std::string> SplitAndTrim(std::string_view cell, char separator)
{
    List<std::string> items;
    for (const std::string& piece : Split(cell, separator))
        if (const std::string_view item = Trim(piece); !item.empty()) items.emplace_back(item);
    return items;
}

std::optional<DateTime> ReadUtcDate(std::string_view cell)
{
    DateTime time;
    if (!DateTime::TryParse(cell, time)) return std::nullopt;
    return time.GetZone() == Zone::Local ? time.ToUtc() : time.As(Zone::Utc);
}

std::optional<DateTime> ReadOptionalUtcDate(std::string_view cell)
{
    return cell.empty() ? std::nullopt : std::optional(ReadUtcDate(cell).value());
}
