#include "localserver/Answers.h"
#include "localserver/FactionQuests.h"
#include "localserver/Merchandise.h"
#include "localserver/Outings.h"
#include "localserver/people/Talk.h"
#include "localserver/SampleContent.h"

// The headquarters of factions with missions and quests.
namespace {

// When its shelves change; in the past when they have done so since the player saw them.
int64_t ShopChangesAt(const Call& call)
{
    for (const Value& shop : call.content.Table("AdvancedShops").List()) {
        if (shop["Type"].Text() != "FactionShop") continue;
        const int64_t interval = AmountIn(shop, "AutomaticRefreshInterval");
        const Value seen = MapIn(MapIn(call.player, "shops"), shop["ID"].Text());
        return ((seen ? AmountIn(seen, "period") : NowSeconds() / interval) + 1) * interval;
    }
    return 0;
}

void Badges(Call& call)
{
    Value news = ValueMap{{"faction_shop_reset_at", ShopChangesAt(call)}};
    AddOutingNews(call, news);
    AddQuestNews(call, news);
    call.Send(Message::GET_FACTION_BADGES_RESPONSE, news);
}

Value RecordOf(Call& call)
{
    return ValueMap{{"faction_currency", AmountIn(call.player, "old_faction_coins")},
        {"r47_faction_currency", AmountIn(call.player["currencies"], "R47_FactionCurrency")}, {"pr_office", OutingsOf(call)},
        {"head_office", ValueMap{{"lockbox", ValueMap{{"user_point", 0}, {"lockbox_point", 0}}}}}, {"merch_store", MerchandiseOf(call)},
        {"inventory", ValueMap{{"items", FactionStoreOf(call)}}}, {"last_update", NowSeconds()},
        {"claimed_tutorial_reward", AmountIn(call.player, "outing_lesson")}};
}
void Enterprise(Call& call) { call.Send(Message::GET_PLAYER_FACTION, RecordOf(call)); }
// On the way back from a feud
void EnterpriseAfterFeud(Call& call) { call.Send(Message::GET_PLAYER_FACTION_AND_SYNDICATE, RecordOf(call), Talk::OwnCalls(call)); }

// Only what has changed since the game last asked.
void FactionState(Call& call)
{
    Value changes = ValueMap{{"last_update", NowSeconds()}};
    if (OutingsChangedAt(call) >= call.Int("last_update")) changes.Set("pr_office", OutingsOf(call));
    call.Send(Message::GET_FACTION_STATE, changes);
    TellOfVan(call);
}

// Old coins are worth as much as new ones. The record tells that they are gone.
void ConvertOldCoins(Call& call)
{
    const int64_t coins = AmountIn(call.player, "old_faction_coins");
    call.player.Set("old_faction_coins", 0);
    call.Give("R47_FactionCurrency", coins);
    Enterprise(call);
    call.Send(Message::CONVERT_FACTION_COIN, coins > 0 ? ValueMap{{"quantity", coins}} : ValueMap{});
}

const Answer kAnswers[] = {
    {"POST ic_syndicate/get_faction_badges/", Badges},
    {"POST lk_enterprise/get_player_faction/", Enterprise},
    {"POST lk_enterprise/get_player_faction_and_syndicate/", EnterpriseAfterFeud},
    {"POST lk_enterprise/get_faction_state/", FactionState},
    {"POST ic_syndicate/convert_r23_faction_coin/", ConvertOldCoins},
    // There is no lockbox any more, so nobody has points.
    {"POST lk_enterprise/details_lockbox/", R"([12100, 0, {"id": 0, "user_point": 0, "lockbox_point": 0, "details": []}])"},
    {"POST lk_enterprise/open_lockbox/", "[12101, -7100]"},
    {"POST lk_enterprise/update_lockbox/", R"([12102, 0, {"user_point": 0, "lockbox_point": 0}])"},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
