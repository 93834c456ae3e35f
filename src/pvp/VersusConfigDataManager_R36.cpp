#include "pvp/VersusConfigDataManager_R36.h"

#include "data/Cells.h"
#include "engine/core/readers/Csv.h"

TABLE(VersusConfigDataManager_R36, "db_VersusConfig.json", TableFormat::Csv)

// A key and a value in each record, whatever the header calls them. Of two values for one key the first counts.
static ValueMap ReadSettings(const std::string& bytes)
{
    ValueMap settings;
    CsvReader reader(bytes);
    for (List<std::string> cells; reader.Next(cells);)
        if (cells.size() >= 2 && !cells[1].empty() && !settings.Contains(cells[0])) settings.Set(cells[0], cells[1]);
    return settings;
}

static WeekDay ReadDay(const std::string& text)
{
    const std::optional<WeekDay> day = Parse<WeekDay>(text, EnumText::OrDigits);
    if (!day || !IsDefined(*day)) throw FormatError("\"" + text + "\" is no day of the week");
    return *day;
}

void VersusConfigDataManager_R36::ReadCsv(const std::string& bytes)
{
    const Value settings = ReadSettings(bytes);
    const Record record(settings);
    const auto read = [&](std::string_view key, auto& setting) { record.Read(key, setting, setting); };
    read("MatchmakingRefreshBaseCost", MatchmakingRefreshBaseCost);
    read("MatchmakingExponentValue", MatchmakingExponentValue);
    read("MatchmakingRefreshScale", MatchmakingRefreshScale);
    read("MatchmakingResultExpireTime", MatchmakingResultExpireTime);
    read("ShieldCountLimit", ShieldCountLimit);
    read("VersusShopRefreshInterval", VersusShopRefreshInterval);
    read("VersusShopManualRefreshBaseCost", VersusShopManualRefreshBaseCost);
    read("WeeklyRewardHourToTriggerJob", WeeklyRewardHourToTriggerJob);
    read("LootBoxThreshold1", LootBoxThresholds[0]);
    read("LootBoxThreshold2", LootBoxThresholds[1]);
    read("LootboxThreshold3", LootBoxThresholds[2]); // the server spells this one with a small b
    for (size_t i = 0; i < 3; ++i) {
        const std::string number = std::to_string(i + 1);
        read("LootBoxThreshold" + number + "HealthRegainPercent", LootBoxThresholdHealthRegainPercent[i]);
        read("VersusTourneyDefault" + number, VersusTourneyDefault[i]);
    }

    int64_t earningStart = 0;
    read("VSCEarnedStartTimestamp", earningStart);
    VSCEarnedStartTime = DateTime::FromUnix(earningStart);
    if (const Value* date = settings.Find("VersusShopStartDatetime"))
        VersusShopStartDatetime = ReadUtcDate(date->Text()).value_or(DateTime());
    if (const Value* day = settings.Find("WeeklyRewardDayOfWeekToSend")) WeeklyRewardDayOfWeekToSend = ReadDay(day->Text());
}
