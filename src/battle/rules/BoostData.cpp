/*
 * Reads the boost table into BoostData rows and tells which of them run now, by the server's clock
 * in UTC. BoostItem copies its values from these rows.
 */
#include "battle/rules/BoostData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/core/Text.h"

BATCH_TABLE(43, BoostDataManager, "db_Boost_Parvel.json", TableFormat::NewJson)

COLUMNS(BoostData)
{
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    COLUMN("Description", Description)
    LogoTexture = "UI/EraAndStables/" + record.Text("LogoTexture");
    // The column "Type" holds the duration type; the column "BoostType" is another one, which
    // CheckActiveLTBoost compares.
    COLUMN("Type", DurationType)
    COLUMN("EventAffected", EventAffected)
    COLUMN("WrestlerGroupID", WrestlerGroupID)
    COLUMN("Duration", Duration)
    COLUMN("BoostResultType", BoostResultType)
    COLUMN("BoostResultValue1", BoostResultValue1)
    COLUMN("BoostResultValue2", BoostResultValue2)
    COLUMN("BuffType", Buff)
    COLUMN("BoostType", BoostType)
    StartTime = ReadUtcDate(record.Text("StartTime")).value_or(DateTime());
    EndTime = ReadUtcDate(record.Text("EndTime")).value_or(DateTime());
    COLUMN("dt", BuffDurationType)
    COLUMN("dn", BuffDurationNumb)
    int mitigating = 0;
    // Read as a number first; 1 alone means true.
    COLUMN("mitigating", mitigating)
    Mitigating = mitigating == 1;
    COLUMN("mt", MoveType)
    COLUMN("mn", MoveName)
    COLUMN("nt", NumberTarget)
}

bool BoostData::IsActive() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    // The start belongs to the period and the end does not, so of two boosts that follow on each
    // other exactly one is active at the change.
    return StartTime <= now && now < EndTime;
}
std::string BoostData::GetBuffDescFFWarscore() const { return ZQXLocalization::FillTag(Description, "<val>", BoostResultValue1); }

std::optional<List<std::string>> BoostDataManager::CheckActiveLTBoost(std::string_view boostType) const
{
    // Stays without a value until a row of this type turns up, so callers can tell an unknown type
    // from one that is not running now.
    std::optional<List<std::string>> groups;
    const DateTime now = TFUtils::ServerTimeUtc();
    for (int i = 0; const Ptr<BoostData> row = GetData(i); ++i) {
        if (boostType.empty() || row->BoostType != boostType) continue;
        if (!groups) groups.emplace();
        if (row->StartTime < now && now < row->EndTime && !groups->Contains(row->WrestlerGroupID)) groups->Add(row->WrestlerGroupID);
    }
    return groups;
}
