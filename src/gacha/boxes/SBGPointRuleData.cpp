/*
 * Reads the rules for earning points from a CSV table and builds the text that tells a player what
 * a rule asks for.
 */
#include "gacha/boxes/SBGPointRuleData.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "gacha/boxes/SBGEventData.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"

TABLE(SBGPointRuleDataManager, "db_SBGPointRules.json", TableFormat::Csv)

static int ReadCount(const Record& record, std::string_view column)
{
    const std::string cell = record.Text(column);
    // An empty cell means 0 and is not passed to the number parser.
    return cell.empty() ? 0 : ParseNumber<int>(cell);
}

COLUMNS(SBGPointRuleData)
{
    COLUMN("ID", ID)
    COLUMN("CompleteCondition", CompleteCondition)
    CompleteCount = ReadCount(record, "CompleteCount");
    Point = ReadCount(record, "Point");
    COLUMN("Description", Description)
    COLUMN("CompleteObjective", CompleteObjective)
}

std::string SBGPointRuleData::GetText(const Ptr<SBGEventData>& event) const
{
    std::string what;
    // Other conditions, or an LTCPULL without a known currency, leave the name empty; the
    // description is then filled with the count and an empty text.
    if (CompleteCondition == "GET_ITEM") what = ZQXLocalization::Get(InventoryItem(CompleteObjective).GetItemName());
    else if (CompleteCondition == "LTCPULL" && event && event->LTCCurrency()) what = event->LTCCurrency()->CurrencyName();
    return Format(ZQXLocalization::Get(Description), CompleteCount, what);
}
