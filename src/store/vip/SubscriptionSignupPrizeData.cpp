#include "store/vip/SubscriptionSignupPrizeData.h"

#include "data/Cells.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

// "HardCurrency:50,Poster_1011B:1"
static List<SubscriptionSignupPrizeItemData> ReadItems(const std::string& cell)
{
    List<SubscriptionSignupPrizeItemData> items;
    for (const std::string& entry : SplitAndTrim(cell, ',')) {
        const List<std::string> parts = Split(entry, ':');
        SubscriptionSignupPrizeItemData item = {parts[0]};
        if (parts.size() > 1) TryParseNumber(parts[1], item.Value);
        items.Add(item);
    }
    return items;
}

TABLE(SubscriptionSignupPrizeDataManager, "db_SubscriptionSignupPrize.json", TableFormat::OldJson)
COLUMNS(SubscriptionSignupPrizeData)
{
    COLUMN("ID", ID)
    ListFeaturedItems = ReadItems(record.Text("FeaturedItems"));
    ListItems = ReadItems(record.Text("Items"));
    COLUMN("Start", Start)
    COLUMN("End", End)
    COLUMN("LeanplumCondition", LeanplumCondition)
}
