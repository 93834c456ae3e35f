#include "pvp/PvpReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "net/NetworkReports.h"
#include "pvp/cards/FightCard.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"

void LKAnalyticsManager::TrackOpponentLoadoutError()
{
    TrackErrorNotification("opponent_loadout_error", PlayerInfoScript::Player().ID, "", "");
}

// ---- Fight cards

static int CountLineUp(const FightCard& card)
{
    return int(std::ranges::count_if(card.Wrestlers, [](const Ptr<WrestlerItem>& one) { return bool(one); }));
}

static std::string NameOfTier(int tier)
{
    constexpr const char* kNames[] = {"main_event", "a_listers", "crowd_favorites"};
    return tier >= 1 && tier <= int(std::size(kNames)) ? kNames[tier - 1] : "";
}

// Without a superstar it is about the whole card.
static LKAnalyticsManager::ReportFields DescribeCard(
    const FightCard& card, const char* type, bool isAutofill, const Ptr<WrestlerItem>& superstar = nullptr, const std::string& tier = {})
{
    constexpr size_t kMoves = 5;
    LKAnalyticsManager::ReportFields fields = {{"type", type}, {"autofill", isAutofill}, {"superstars_filled", CountLineUp(card)},
        {"tournament_id", card.Data->ID}, {"transaction_id", card.TransactionID}, {"tier_id", tier, !tier.empty()}, {"mode", "fight_card"},
        {"entry_fee", card.Data->TicketCost, !superstar && type == std::string_view("start")},
        {"ss_id", superstar ? WrestlerMappingSTLDataManager::Instance().GetLongKey(superstar->Form->ID) : ""},
        {"ss_name", superstar ? superstar->Form->Name() : ""}};
    static constexpr std::string_view kKeys[kMoves] = {"ss_1_abilty_1", "ss_1_abilty_2", "ss_1_abilty_3", "ss_1_abilty_4", "ss_1_abilty_5"};
    for (size_t i = 0; i < kMoves; ++i) {
        const Ptr<AbilityItem> move = superstar && i < superstar->AbilitySet.size() ? superstar->AbilitySet[i] : nullptr;
        fields.push_back({kKeys[i], move && move->Form ? std::string(move->Form->ID) : "UnEquip"});
    }
    return fields;
}

void LKAnalyticsManager::TrackFightCardJoined(const FightCard& card, bool isAutofill)
{
    const FightCardData& row = *card.Data;
    if (row.TicketCost > 0)
        TrackItemTransaction(row.TicketID, row.TicketCost, PlayerInfoScript::Resources().GetCurrencyAmount(row.TicketID), row.ID,
            LKAnalyticsTransaction::Make(
                "use", row.FightCardType == FightCardData::CardType::Premium ? "premium_fight_card" : "fight_card"));
    Report("fight_card", [&] { return DescribeCard(card, "start", isAutofill); });
    for (int slot = 0; slot < card.Wrestlers.Count(); ++slot)
        if (const Ptr<WrestlerItem>& one = card.Wrestlers[size_t(slot)])
            Report("fight_card",
                [&] { return DescribeCard(card, "roster_slot", isAutofill, one, NameOfTier(card.getSlotTierFromSlotIndex(slot))); });
}
void LKAnalyticsManager::TrackFightCardOver(const FightCard& card, bool isQuit)
{
    Report("fight_card", [&] { return DescribeCard(card, isQuit ? "forfiet" : "end", /*isAutofill=*/false); });
}
