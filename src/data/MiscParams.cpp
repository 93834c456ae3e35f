/*
 * Parses colours, dates and rarity texts, and works out prices, the next ticket date and which
 * difficulties are open. The rarity prices share OfRarity, which reads a list at rarity - 1 and
 * answers INT_MAX past its end. CanLeagueUnlock turns an id into a chapter, then needs both a map
 * and an open difficulty.
 */
#include "data/MiscParams.h"

#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "core/TFUtils.h"
#include "data/Cells.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/Enums.h"

#include <climits>

// What is worked out from the settings. Tunable.cpp reads them, and MiscParamsTable.cpp keeps them.

Color MiscParams::HexToColor(std::string_view text)
{
    std::string digits = ReplaceAll(ReplaceAll(text, "0x", ""), "#", "");
    Color color;
    // Eight digits keep their alpha. Any other length from six up is cut to six, so "FF8000A" is
    // read as "FF8000".
    if (digits.size() < 6 || !Color::TryParse(digits.substr(0, digits.size() == 8 ? 8 : 6), color)) return Color();
    return color;
}

// "Monday,10:30" or "Monday,10:30:15"
static std::optional<DateTime> ParseNextWeekDay(std::string_view text)
{
    const List<std::string> parts = Split(text, ',');
    const std::optional<WeekDay> day = Parse<WeekDay>(parts[0]);
    if (parts.Count() < 2 || !day) return std::nullopt;

    constexpr uint8_t kLimits[] = {24, 60, 60};
    // Seconds stay 0 when the text has none: "10:30" gives 10, 30, 0. "24:00" fails, since each
    // part must be below its limit.
    uint8_t time[3] = {};
    const List<std::string> numbers = Split(parts[1], ':');
    if (numbers.Count() != 2 && numbers.Count() != 3) return std::nullopt;
    for (size_t i = 0; i < numbers.size(); ++i)
        if (!TryParseNumber(numbers[i], time[i]) || time[i] >= kLimits[i]) return std::nullopt;
    return TFUtils::ServerTimeNextDate(*day, time[0], time[1]);
}

DateTime MiscParams::ParseTicketDate(std::string_view text)
{
    if (const std::optional<DateTime> date = ReadUtcDate(text)) return *date;
    return ParseNextWeekDay(text).value_or(TFUtils::ServerTimeNextDate(WeekDay::Sunday, 0, 0));
}

void MiscParams::ParseRarityTier(std::string_view text, int& rarity, int& tier)
{
    rarity = 2;
    tier = 0;
    const List<std::string> parts = Split(text, '_');
    // The defaults stand only when there aren't exactly two parts; two parts with an unknown tier
    // throw below.
    if (parts.Count() != 2) return;
    rarity = ParseNumber<int>(parts[0]);
    const std::optional<WrestlerTier> named = Parse<WrestlerTier>(parts[1]);
    if (!named) throw ArgumentError("no tier " + parts[1]);
    tier = int(*named);
}

void MiscParams::SetIsSSManageEnable(bool enable)
{
    IsSSManageEnable = enable;
    EraIsSSManageEnable = "Era_Modern";
    BattleEnvName = "ZOMB";
}

int MiscParams::GetBossBattleResurrectCost(int index) const
{
    static const List<int> kUsual = {100, 200, 300, 500};
    const List<int>& costs = BossResurrectCost.empty() ? kUsual : BossResurrectCost;
    // With the usual prices, index 1 costs 200, index 9 costs 500 and a negative index 100.
    return costs[size_t(std::clamp(index, 0, costs.Count() - 1))];
}

// Beyond the table there is a price that nobody can pay.
static int OfRarity(const List<int>& numbers, int rarity) { return rarity <= numbers.Count() ? numbers[size_t(rarity - 1)] : INT_MAX; }

int MiscParams::GetResurrectionCost(int rarity, int resurrectionsUsed) const
{
    if (rarity < 1 || rarity > ResurrectCostIncrease.Count()) return INT_MAX;
    // A cost of 50 and an increase of 25 give 50 + 2 * 25 = 100 after two resurrections. The sum
    // is done in double, so it can't overflow an int before ToInt.
    return ToInt(OfRarity(ResurrectCost, rarity) + double(resurrectionsUsed) * OfRarity(ResurrectCostIncrease, rarity));
}

// The rarity must be at least 1, since OfRarity checks only the upper end.
int MiscParams::GetRecoveryFromInjuryCost(int rarity) const { return OfRarity(InjuryRecoveryCost, rarity); }
int MiscParams::GetInjuryMinute(int rarity) const { return OfRarity(InjuryMinute, rarity); }

DateTime MiscParams::FightCardTicketRestoreDate() const
{
    // The restore moment itself already counts as passed.
    const bool hasPassed = TFUtils::ServerTimeUtc().ToUnix() >= TicketRestoreDate.ToUnix();
    return hasPassed ? TicketRestoreDate.AddDays(7) : TicketRestoreDate;
}

bool MiscParams::IsDifficultyOpen(int difficulty, const ChapterData& chapter) const
{
    switch (chapter.QuestLine()) {
    case QuestLineEnum::Tutorial:
    case QuestLineEnum::Main: return DifficultyAvailabilityPVEMain[size_t(difficulty)];
    case QuestLineEnum::Special:
    case QuestLineEnum::Event:
    case QuestLineEnum::Recurrent: return DifficultyAvailabilityPVEMission[size_t(difficulty)];
    case QuestLineEnum::Daily: return DifficultyAvailabilityPVEDaily[size_t(difficulty)];
    default: return false;
    }
}

bool MiscParams::CanLeagueUnlock(int difficulty, const Ptr<ChapterData>& chapter) const
{
    // A null chapter counts as locked, so the overload below can pass on its lookup unchecked.
    if (!chapter || difficulty >= DifficultyTypeCount) return false;
    return !ChapterManager::Instance()->GetChapterMapTemplateID(std::string(chapter->ID), difficulty).empty() &&
           IsDifficultyOpen(difficulty, *chapter);
}

bool MiscParams::CanLeagueUnlock(int difficulty, const std::string& leagueId) const
{
    return CanLeagueUnlock(difficulty, ChapterDataManager::Instance().GetData(leagueId));
}
