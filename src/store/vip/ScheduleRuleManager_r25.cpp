#include "store/vip/ScheduleRuleManager_r25.h"

#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"

static constexpr const char* kPreference = "SubscriptionScheduleRule";
static constexpr int TOTAL_DAYS = 7;

static constexpr struct {
    const char* name;
    int MiscParams::* limit;
} kRules[] = {
    {"LootBox", &MiscParams::MaxTimesShowingLootBox},
    {"HealthPackBoost", &MiscParams::MaxTimesShowingHealthPackBoost},
    {"SkipNormalMode", &MiscParams::MaxTimesShowingSkipNormalModeOfLTTour},
};

struct ScheduleRuleData {
    Map<std::string, int> timesShowed;
    Map<std::string, std::string> storeDates; // when each was shown last: "3/14/2026"
    std::string startDate;
};
static ScheduleRuleData s_record;

static std::string DayText(const DateTime& day) { return Format("{0}/{1}/{2}", day.Month(), day.Day(), day.Year()); }

static void SaveScheduleRuleToDisk()
{
    ValueMap times, dates;
    for (const auto& [rule, count] : s_record.timesShowed) times.Set(rule, count);
    for (const auto& [rule, date] : s_record.storeDates) dates.Set(rule, date);
    Preferences::SetText(
        kPreference, Json::Write(ValueMap{{"timesShowed", times}, {"storesDate", dates}, {"startDate", s_record.startDate}}));
    Preferences::Save();
}

static void StartWeek()
{
    s_record = {};
    for (const auto& rule : kRules) {
        s_record.timesShowed.Set(rule.name, 0);
        s_record.storeDates.Set(rule.name, "");
    }
    s_record.startDate = DayText(TFUtils::ServerTimeUtc());
    SaveScheduleRuleToDisk();
}

static void ReadRecord(const Value& saved)
{
    for (const auto& [rule, count] : saved["timesShowed"].Map()) s_record.timesShowed.Set(rule, count.To<int>());
    for (const auto& [rule, date] : saved["storesDate"].Map()) s_record.storeDates.Set(rule, date.To<std::string>());
    s_record.startDate = saved["startDate"].To<std::string>();
}

void ScheduleRuleManager_r25::Init()
{
    s_record = {};
    bool isRunning = false;
    Guarded("when offers of subscriptions were shown", [&] {
        const std::string saved = Preferences::GetText(kPreference);
        if (saved.empty()) return;
        ReadRecord(Json::Parse(saved));
        const DateTime start = DateTime::Parse(s_record.startDate).As(Zone::Utc);
        isRunning = (TFUtils::ServerTimeUtc() - start).TotalDays() < TOTAL_DAYS + 1;
    });
    if (!isRunning) StartWeek();
}

bool ScheduleRuleManager_r25::CanShowSubscriptionPopup(const std::string& name)
{
    for (const auto& rule : kRules)
        if (name == rule.name && s_record.timesShowed.Contains(name))
            return s_record.storeDates.Get(name) != DayText(TFUtils::ServerTimeUtc()) &&
                   s_record.timesShowed.Get(name) < MiscParams::Instance().*rule.limit;
    return false;
}

int ScheduleRuleManager_r25::GetNumberOfTimesPopupIsShown(const std::string& name) { return s_record.timesShowed.Get(name); }

void ScheduleRuleManager_r25::AddNumberOfTimesPopupIsShown(const std::string& name)
{
    s_record.timesShowed.Set(name, GetNumberOfTimesPopupIsShown(name) + 1);
    s_record.storeDates.Set(name, DayText(TFUtils::ServerTimeUtc()));
    SaveScheduleRuleToDisk();
}
