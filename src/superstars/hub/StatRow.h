#pragma once
#include "superstars/hub/EnhanceInfo.h"
#include "superstars/hub/RosterSuperstarDetailStatTileController.h"

class BuffData;
class WrestlerItem;
enum class GemType : int;

// One stat of a superstar on a tile: in the hub, and on the page of his poster.
struct StatRow {
    using Look = RosterSuperstarDetailStatTileController::Look;
    static constexpr int kCount = 15;
    static const StatRow kAll[kCount]; // in the order in which they are shown

    Look GetLook() const;                      // its icon and title
    static Look LookOf(const BuffData& skill); // of what he teaches as a trainer
    static float ValueOf(const BuffData& skill);

    const char* title;
    int (WrestlerItem::*value)() const;
    EnhanceInfo::InfoType icon = EnhanceInfo::InfoType::None;
    GemType gem{};                 // in place of the icon
    const char* toolTip = nullptr; // those that have one are percentages, and stand in it
};
