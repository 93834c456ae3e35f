#include "superstars/Enums.h"
#include "battle/rules/Enums.h"

WrestlerStat StatOfColor(GemType color)
{
    switch (color) {
    case GemType::Black: return WrestlerStat::ATK;
    case GemType::Red: return WrestlerStat::PWR;
    case GemType::Blue: return WrestlerStat::AGI;
    case GemType::Green: return WrestlerStat::TEC;
    case GemType::Yellow: return WrestlerStat::RES;
    case GemType::Purple: return WrestlerStat::CHT;
    default: return WrestlerStat::None;
    }
}
