/*
 * Parses the colon-separated texts of windows and bonuses, then tells how the present stands to a
 * window and what its bonuses bring. The window's constructor reads the times alone; whoever fills
 * `bonuses` has to put those without an amount last, since CountedBonuses relies on that order.
 */
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"

#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

#include <algorithm>

// What stands behind the first colon; 0 when that is no number.
static int NumberBehindColon(std::string_view text)
{
    const List<std::string> parts = Split(text, ':');
    int number = 0;
    if (parts.size() > 1) TryParseNumber(parts[1], number);
    return number;
}

// Without a colon `find` gives npos, so the whole text becomes the id and the quantity stays 0.
CSSTourDataBonus_R44::CSSTourDataBonus_R44(std::string_view text, std::string_view cssIdentifier)
    : id(text.substr(0, text.find(':'))), quantity(NumberBehindColon(text)), cssIdentifier(cssIdentifier)
{
}

CSSTourDataSchedule_R44::CSSTourDataSchedule_R44(std::string_view text) : endTime(NumberBehindColon(text))
{
    TryParseNumber(text.substr(0, text.find(':')), startTime);
}

int CSSTourDataSchedule_R44::GetSecondsUntilEnd() const { return endTime - TFUtils::EpochTime(); }

CSSTourDataSchedule_R44::ActiveState CSSTourDataSchedule_R44::GetCurrentActiveState() const
{
    const int now = TFUtils::EpochTime();
    return now < startTime ? ActiveState::Before : now < endTime ? ActiveState::Active : ActiveState::After;
}

int CSSTourDataSchedule_R44::BonusesCount() const
{
    return int(std::ranges::count_if(bonuses, [](const CSSTourDataBonus_R44& bonus) { return bonus.quantity > 0; }));
}

// With amounts 5, 8, 0 the count is 2 and the view covers the first two. It points into `bonuses`,
// so changing that list can invalidate it.
std::span<const CSSTourDataBonus_R44> CSSTourDataSchedule_R44::CountedBonuses() const { return {bonuses.data(), size_t(BonusesCount())}; }

bool CSSTourDataSchedule_R44::IsGiveReward() const
{
    return bonuses.Any([](const CSSTourDataBonus_R44& bonus) { return bonus.quantity >= 1; });
}

const CSSTourDataBonus_R44& CSSTourDataSchedule_R44::Largest() const
{
    // Needs at least one bonus; among equals the first wins.
    return *std::ranges::max_element(bonuses, {}, &CSSTourDataBonus_R44::quantity);
}

int CSSTourDataSchedule_R44::GetHighestBonus(std::string_view itemID) const
{
    // Starts at -1 so that a bonus of 0 differs from none.
    int highest = -1;
    for (const CSSTourDataBonus_R44& bonus : bonuses)
        if (bonus.id == itemID) highest = std::max(highest, bonus.quantity);
    return highest;
}
