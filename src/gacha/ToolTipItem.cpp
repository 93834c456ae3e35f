#include "gacha/ToolTipItem.h"

#include "engine/core/Text.h"

List<ToolTipItem> ToolTipItem::ParseList(std::string_view cell)
{
    List<ToolTipItem> lines;
    for (const std::string& line : Split(cell, ';'))
        if (const List<std::string> parts = Split(line, ':'); parts.size() >= 2) lines.Add({parts[0], parts[1]});
    return lines;
}
