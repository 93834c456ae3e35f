/*
 * Turns rows of the social box event table into SBGEventData, and finds an event's currency when
 * first asked. The column block below fills the plain fields and uses the two helpers for pull
 * options and kinds.
 */
#include "gacha/boxes/SBGEventData.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/CurrencyData.h"

TABLE(SBGEventDataManager, "db_SBGEvents.json", TableFormat::Csv)

// "1:0,10:15"; what is no pair is left out.
static List<SBGPullOption> ReadPullOptions(const Record& record, std::string_view column)
{
    // "1:0,10:15" gives {1, 0} and {10, 15}: one pull at full price, ten for 15 percent less. "5"
    // or "1:2:3" does not split into two parts and adds nothing.
    List<std::string> cells;
    record.Read(column, cells);
    List<SBGPullOption> options;
    for (const std::string& cell : cells) {
        const List<std::string> parts = Split(cell, ':');
        if (parts.Count() == 2) options.Add({ParseNumber<int>(parts[0]), ParseNumber<int>(parts[1])});
    }
    return options;
}

static int ReadKind(const Record& record, std::string_view column)
{
    const std::string cell = record.Text(column);
    // An empty cell gives 0, the first value of both enums: Personal_SBG or Both.
    return cell.empty() ? 0 : ParseNumber<int>(cell);
}

COLUMNS(SBGEventData)
{
    COLUMN("EventID", ID)
    COLUMN("SegmentsList", SegmentsList)
    COLUMN("DisplayName", DisplayName)
    COLUMN("Description", Description)
    COLUMN("CarouselID", CarouselID)
    COLUMN("LootTexture", LootTexture)
    COLUMN("LTCCurrencyID", LTCCurrencyID)
    LTCCurrencyString = LTCCurrencyID;
    COLUMN("VIPCarouselID", VipPromotionID)
    Priority = ParseNumber<int>(record.Text("Priority"));
    IsLocked = record.Text("IsLocked") == "1";
    LTCPullOptions = ReadPullOptions(record, "LTCPullOptions");
    HCPullOptions = ReadPullOptions(record, "HCPullOptions");
    // The leading :: is needed because the member SBGType hides the enum of that name.
    SBGType = ::SBGType(ReadKind(record, "SBGType"));
    AllowHCSupplement = record.Text("AllowHCSupplement") == "1";
    PullOption = PullOptionType(ReadKind(record, "PullOption"));
}

Ptr<CurrencyData> SBGEventData::LTCCurrency() const
{
    // A failed lookup leaves m_currency empty, so the next call searches the table again.
    if (!m_currency) m_currency = CurrencyDataManager::Instance().GetData(LTCCurrencyString);
    return m_currency;
}
