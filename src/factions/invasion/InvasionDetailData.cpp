#include "factions/invasion/InvasionDetailData.h"

#include "core/TFUtils.h"
#include "data/Cells.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"

TABLE(InvasionDetailDataManager_r28, "db_InvasionDetail.json", TableFormat::Csv)
TABLE(InvasionSeasonDataManager_r28, "db_InvasionSeason.json", TableFormat::Csv)

static DateTime ReadDate(const Record& record, std::string_view column)
{
    return ReadOptionalUtcDate(record.Text(column)).value_or(DateTime());
}

COLUMNS(InvasionDetailData)
{
    COLUMN("ID", ID)
    COLUMN("InvasionTemplateID", InvasionTemplateID)
    COLUMN("Name", Name)
    timePreparationStart = ReadDate(record, "PreparationStart");
    timePreparationEnd = ReadDate(record, "PreparationEnd");
    timeBattleStart = ReadDate(record, "BattleStart");
    timeBattleEnd = ReadDate(record, "BattleEnd");
    invasionID = ID + "_" + timePreparationStart.ToText("yyyyMMdd");
}

// At a bound itself it is none of the phases.
InvasionPhase InvasionDetailData::currentPhase() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    const auto isBetween = [now](const DateTime& from, const DateTime& to) { return from < now && now < to; };
    if (isBetween(timePreparationStart, timePreparationEnd)) return InvasionPhase::Preparation;
    if (isBetween(timePreparationEnd, timeBattleStart)) return InvasionPhase::MatchMaking;
    return isBetween(timeBattleStart, timeBattleEnd) ? InvasionPhase::Battling : InvasionPhase::End;
}

// The row that runs, or that before the next one. None when nothing runs and nothing comes.
template <class T>
static Ptr<T> FindCurrent(const List<Ptr<T>>& rows, DateTime T::* start, DateTime T::* end)
{
    const DateTime now = TFUtils::ServerTimeUtc();
    for (size_t i = 0; i < rows.size(); ++i) {
        const T& row = *rows[i];
        if (row.*end < now) continue;
        if (row.*start < now && now < row.*end) return rows[i];
        if (now >= row.*start) continue; // at one of its bounds
        const Ptr<T>& before = rows[i > 0 ? i - 1 : 0];
        before->timeToNext = row.*start;
        return before;
    }
    return nullptr;
}

Ptr<InvasionDetailData> InvasionDetailDataManager_r28::GetCurrentInvasion()
{
    const List<Ptr<InvasionDetailData>>& rows = GetDatabase();
    if (rows.empty()) return nullptr;
    const Ptr<InvasionDetailData> current =
        FindCurrent(rows, &InvasionDetailData::timePreparationStart, &InvasionDetailData::timeBattleEnd);
    return current ? current : rows.back();
}

Ptr<InvasionDetailData> InvasionDetailDataManager_r28::GetPreviousInvasion(const Ptr<InvasionDetailData>& invasion)
{
    return GetData(std::max(GetIndex(invasion) - 1, 0));
}

Ptr<InvasionDetailData> InvasionDetailDataManager_r28::GetNearestInvasion() const
{
    return Find([now = TFUtils::ServerTimeUtc()](const InvasionDetailData& row) { return row.timePreparationStart >= now; });
}
Ptr<InvasionDetailData> InvasionDetailDataManager_r28::GetCurrentActiveInvasion() const
{
    return Find([now = TFUtils::ServerTimeUtc()](
                    const InvasionDetailData& row) { return row.timePreparationStart <= now && now <= row.timeBattleEnd; });
}
Ptr<InvasionDetailData> InvasionDetailDataManager_r28::GetUpcomingInvasion() const
{
    return Find([now = TFUtils::ServerTimeUtc()](const InvasionDetailData& row) { return row.timePreparationStart > now; });
}

static constexpr const char* kViewed = "ViewedInvasionDetalSaveString"; // {invasion: Unix seconds}

static Value ReadViewed()
{
    const Value viewed = Json::Parse(Preferences::GetText(kViewed));
    return viewed.IsMap() ? viewed : Value(ValueMap());
}

void InvasionDetailDataManager_r28::SaveViewedInvasion(const std::string& invasionId, uint32_t endTime)
{
    ValueMap viewed;
    for (const auto& [id, end] : ReadViewed().Map())
        if (end.IsNumber() && end.To<int64_t>() >= TFUtils::EpochTime()) viewed.Set(id, end);
    viewed.Set(invasionId, endTime);
    Preferences::SetText(kViewed, Json::Write(viewed));
}

bool InvasionDetailDataManager_r28::DidViewThisInvasion(const std::string& invasionId) { return ReadViewed().Contains(invasionId); }

// ---- Seasons

COLUMNS(InvasionSeasonData)
{
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    Start = ReadDate(record, "Start");
    End = ReadDate(record, "End");
}

SeasonState InvasionSeasonData::currentState() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    return Start < now && now < End ? SeasonState::Running : SeasonState::Over;
}

Ptr<InvasionSeasonData> InvasionSeasonDataManager_r28::GetCurrentSeason()
{
    const Ptr<InvasionSeasonData> current = FindCurrent(GetDatabase(), &InvasionSeasonData::Start, &InvasionSeasonData::End);
    return current ? current : New<InvasionSeasonData>();
}
