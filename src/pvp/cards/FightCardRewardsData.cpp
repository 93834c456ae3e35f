#include "pvp/cards/FightCardRewardsData.h"
#include "engine/core/Guard.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"

BATCH_TABLE(49, FightCardRewardsDataManager, "db_FightCardRewards.json", TableFormat::OldJson)

// The number behind the colon. Throws when something else stands there.
static int AmountOf(std::string_view text, int otherwise)
{
    const List<std::string> pieces = Split(text, ':');
    return pieces.size() > 1 ? ParseNumber<int>(pieces[1]) : otherwise;
}

COLUMNS(FightCardRewardsData)
{
    COLUMN("RewardTierID", ID)
    COLUMN("Tier", Tier)
    COLUMN("MinTalent", MinTalent)
    COLUMN("MaxTalent", MaxTalent)
    for (int match = 1;; ++match) {
        const std::string column = "RewardTable_" + std::to_string(match);
        if (!record.Has(column)) break;
        const std::string text = record.Text(column);
        Items.Add({.stringID = text, .amount = AmountOf(text, 1)});
    }
}

Ptr<RewardEntry> FightCardRewardsData::RewardItem::reward() const
{
    return New<RewardEntry>(RewardEntry::GetRewardID(stringID, ':'), amount);
}

void FightCardRewardsData::GetCurrencyData(std::string_view text, Ptr<CurrencyData>& currency, int& amount)
{
    currency = CurrencyDataManager::Instance().GetData(RewardEntry::GetRewardID(text, ':'));
    amount = AmountOf(text, 0);
}

// A tier with a bad amount is reported and left out; the others stay.
void FightCardRewardsDataManager::ReadRecord(const Record& record)
{
    Guarded("A row of " + GetName(), [&] {
        FightCardRewardsData& row = MakeRow();
        row.Populate(record);
        AddRow(row, {.laterWins = true});
    });
}

List<Ptr<FightCardRewardsData>> FightCardRewardsDataManager::GetRewardsForID(std::string_view id)
{
    List<Ptr<FightCardRewardsData>> tiers = GetDatabase();
    tiers.RemoveIf([&](const Ptr<FightCardRewardsData>& tier) { return tier->ID != id; });
    return tiers;
}
