/*
 * Turns table rows and the player's saved records into boosts that can be held, and back into
 * records. A saved record carries just the ID and the two dates; the texts, group and strength are
 * read from the table again at loading.
 */
#include "battle/rules/BoostItem.h"
#include "battle/rules/BoostData.h"
#include "core/TFUtils.h"

// Used for both writing and reading, so a change here would make dates saved before unreadable.
static constexpr std::string_view kDatePattern = "MM\\/dd\\/yyyy HH:mm:ss tt";
static constexpr std::string_view kLogo = "UI/ErasAndStables/UI_GroupLogo_Link_Gen";

static DateTime ReadDate(const Value& record, std::string_view key)
{
    DateTime date;
    DateTime::TryParseExact(TFUtils::LoadString(record, key, ""), kDatePattern, date);
    return date.As(Zone::Utc);
}

BoostItem::BoostItem(Ptr<BoostData> row) { RegisterData(std::move(row)); }
BoostItem::BoostItem(const Value& record)
    : ID(TFUtils::LoadString(record, "ID", "")), Start(ReadDate(record, "Start")), End(ReadDate(record, "End"))
{
    const Ptr<BoostData> row = BoostDataManager::Instance().GetData(ID);
    // A boost that the table does not know keeps its ID and dates, which is all that SaveToDict
    // needs to write it again.
    if (!row) return;
    Name = row->Name;
    Description = row->Description;
    groupID = row->WrestlerGroupID;
    value1 = ParseParam(row->BoostResultValue1);
    logo = kLogo;
}

void BoostItem::RegisterData(Ptr<BoostData> row)
{
    bData = std::move(row);
    if (!bData) return;
    const BoostData& data = *bData;
    ID = data.ID;
    Name = data.Name;
    Description = data.Description;
    Start = data.StartTime;
    End = data.EndTime;
    groupID = data.WrestlerGroupID;
    boostGroup = data.BoostType;
    value1 = ParseParam(data.BoostResultValue1);
    logo = kLogo;
    // A suppression takes over its number of turns or hits without a duration type; other boosts
    // need both that type and a known bonus type.
    if (data.BoostResultType == "Suppression") {
        durationNumb = data.BuffDurationNumb;
    } else if (!data.BuffDurationType.empty() && data.GetBoostBonusType()) {
        durationType = Parse<BuffDurationType>(data.BuffDurationType).value_or(durationType);
        durationNumb = data.BuffDurationNumb;
        mitigating = data.Mitigating;
    }
    moveType = data.MoveType;
    moveName = data.MoveName;
    numberTarget = data.NumberTarget;
    // A name that cannot be parsed leaves the member's default, so an unknown duration type counts
    // as OneTime, just as in InitLegalBoosts.
    bonus_type = data.GetBoostBonusType().value_or(bonus_type);
    event_type = Parse<Boost_Event_Type>(data.EventAffected).value_or(event_type);
    duration_type = Parse<Boost_Duration_Type>(data.DurationType).value_or(duration_type);
}

Value BoostItem::SaveToDict() const
{
    return ValueMap{{"ID", ID}, {"Start", Start.ToText(kDatePattern)}, {"End", End.ToText(kDatePattern)}};
}

bool BoostItem::IsTheSameBoost(const BoostItem& other) const
{
    // Without both rows there is nothing to compare, so the answer is no, even for equal IDs.
    return bData && other.bData && bData->Buff == other.bData->Buff && bData->BoostResultValue2 == other.bData->BoostResultValue2;
}
