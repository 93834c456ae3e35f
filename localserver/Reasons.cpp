#include "localserver/Reasons.h"

#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

namespace {

enum class ToldByGame { Nothing, Price, All };

// The first row with which the path begins.
constexpr struct {
    std::string_view path, type, description;
    std::string_view context = {}; // the field of the request that says what it was about
    ToldByGame told = ToldByGame::Nothing;
} kReasons[] = {
    // Battles
    {"lk_battle/get_match_results", "battle", "PvE"},
    {"lk_battle/get_boss_battle_match_result", "battle", "faction_boss"},
    {"lk_battle/boss_battle_resurrect", "buy", "Continue", "battle_id"},
    {"lk_match/r21/match/resurrect", "buy", "Continue", "battle_id"},
    {"lk_consumables/use_consumable", "use", "consumable", "consumable_id"},
    {"lk_invasion/", "battle", "invasion"},
    {"pve/ambush", "battle", "autoclear_lootbox", "quest_id", ToldByGame::Price},
    {"lk_modular_pve/auto_clear", "battle", "autoclear_lootbox", "quest_id", ToldByGame::Price},
    {"lk_modular_pve/claim_rewards", "rewards", "milestone reward"},
    {"lk_modular_pve/", "buy", "Continue"},
    {"pve/join_fight_card", "use", "fight_card", "fight_card_id", ToldByGame::Price},
    {"pve/exit_fight_card", "battle", "fight_card", "fight_card_id"},
    // Loot and store
    {"lk_gacha/r7/get_gacha_details", "rewards", "Daily"},
    {"lk_gacha/", "gacha", "", "event_type_id"},
    {"lk_sbg/", "gacha", "Social Box", "box_id"},
    {"lk_grabbag/open_bag", "buy", "Grab Bag", "bag_id"},
    {"lk_userdata/open_free_bag", "rewards", "Grab Bag"},
    {"offers/purchase", "buy", "Buy", "offer_id"},
    {"ic_billing/credit_purchase", "iap", "Buy", "offer_id"},
    {"ic_billing/", "rewards", "subscription_renewal", "group_id"},
    {"lk_userdata/convert_user_currency", "buy", "Soft Currency", "package_id"},
    {"lk_cashcontract/", "rewards", "contract"},
    {"lk_inventory/purchase_item", "buy", "Superstars"},
    {"lk_versus/shop/", "buy", "Versus Shop"},
    {"lk_versus/overall/claim_weekly_reward", "rewards", "pvp_leaderboard"},
    {"lk_versus/", "buy", "PvP Opponent Refresh"},
    {"ic_syndicate/buy_item_faction_shop", "buy", "faction_shop"},
    {"ic_syndicate/buy_item_faction_boss_shop", "buy", "faction_boss_shop"},
    {"ic_syndicate/buy_item_battle_shop", "buy", "premium_battle_shop"},
    {"lk_enterprise/buy", "alliance", "player_merch_store", "", ToldByGame::Price},
    {"lk_enterprise/claim", "alliance", "complete_faction_mission", "", ToldByGame::All},
    {"lk_enterprise/", "alliance", "Buy"},
    {"lk_vip/", "rewards", "vip_promo_prize"},
    // Superstars and their equipment
    {"lk_superstars/superstar/level_up", "progression", "Superstar Level Up", "wrestler_id"},
    {"lk_superstars/superstar/evo", "progression", "Superstar Evolve", "wrestler_id"},
    {"lk_superstars/superstar/fuse", "progression", "Superstar Fuse"},
    {"lk_superstars/superstar/shard/fuse", "progression", "Superstar Fuse"},
    {"lk_superstars/superstar/recruit", "progression", "Superstar Recruit"},
    {"lk_superstars/superstar/shard/recruit", "progression", "Superstar Recruit"},
    {"lk_superstars/superstar/hollow/fill", "progression", "Superstar Hollow Star Fill", "wrestler_id"},
    {"lk_superstars/superstar/upgrade", "progression", "Ability Skill Up", "wrestler_id"},
    {"lk_superstars/r9/superstar/heal", "use", "Health", "wrestler_id"},
    {"lk_superstars/", "use", "contract"},
    {"lk_belt_rune/", "badge", "Badge Upgrade"},
    {"flag/", "progression", "Action_Perk_Unlock", "", ToldByGame::Price},
    {"lk_mp/", "progression", "Posters"},
    // Goals and gifts
    {"lk_newbie/tutorial/", "rewards", "tutorial"},
    {"lk_newbie/", "rewards", "Mission"},
    {"lk_league/claim_daily", "rewards", "daily_mission"},
    {"daily_mission/", "rewards", "daily_mission"},
    {"mission/rush_mission", "buy", "Mission", "mission_id"},
    {"mission/", "rewards", "Mission"},
    {"lk_reactivation/claim", "rewards", "Retention"},
    {"lk_reactivation/", "rewards", "reactivation_welcome_reward"},
    {"lk_userdata/get_reactivation_reward", "rewards", "reactivation_welcome_reward"},
    {"lk_userdata/get_daily_rewards", "daily_claim_button", "Daily"},
    {"lk_userdata/r21/get_daily_bag_token", "rewards", "Daily"},
    {"lk_userdata/r21/currency/recycle", "recycle", "Spend", "", ToldByGame::All},
    {"lk_userdata/convert_mp_token", "recycle", "Buy"},
    {"lk_inventory/get_all_currency_regen_timers", "regen", "currency"},
    {"lk_userdata/get_all_user_currency", "regen", "currency"},
    {"lk_userdata/get_user_data", "regen", "currency"},
    {"lk_faction_boss/", "faction_boss_reward", "milestone_completed"},
    {"lk_ff/", "rewards", "faction_feuds"},
    {"lk_league/", "rewards", "Mission"},
    {"lk_userdata/claim_daily_rewards", "daily_claim_button", "Daily"},
    {"lk_userdata/r52/get_daily_rewards", "daily_claim_button", "Daily"},
    {"lk_userdata/claim_monthly_calendar", "rewards", "monthly_calendar"},
    {"lk_rules_events/", "rewards", "rbe_milestone", "event_id"},
    {"ic_mail/", "admin", "Admin"},
    {"lk_promo_code/", "reward_web_portal", "redeem_promo_code"},
    {"ic_syndicate/create_syndicate", "alliance", "Create"},
    {"ic_syndicate/", "alliance", "Alliance"},
    {"lk_healtask/", "alliance", "Health Request"},
    {"", "rewards", "unknown"},
};

const auto& RowOf(const Call& call)
{
    return *std::ranges::find_if(kReasons, [&](const auto& row) { return call.request.path.starts_with(row.path); });
}

// Of the campaign, of another player, of a feud.
void TellBattle(const Call& call, const Value& reason)
{
    const Value battle = call.player["battle"];
    if (battle.IsNull()) return;
    const std::string kind = battle["kind"].Text(), quest = battle["quest"].Text();
    const Value row = quest.empty() ? Value() : call.content.Row("Quest", quest),
                chapter = row ? call.content.Row("Chapters", row["A0"].Text()) : Value();
    if (kind == "versus") reason.Set("desc", "PvP");
    else if (kind == "ff") reason.Set("desc", "faction_feuds");
    else if (kind == "book" || (chapter && chapter["QuestLine"].Text() != "Main")) reason.Set("desc", "Limited Time Quest");
    const std::string match = row ? row["A2"].Text() : "", team = match.find("Tag") == match.npos ? "Single" : "Tag Team",
                      context = kind == "versus" ? battle["showdown"]["tourney"].Text() : team;
    reason.Set("extra", ValueMap{{"battle_id", battle["id"]}, {"stage_id", quest}, {"context", context}});
}

void TellGacha(const Call& call, const Value& reason)
{
    static constexpr std::string_view kEvents[][2] = {
        {"PremiumGacha", "Premium"}, {"QuestGacha", "Quest"}, {"VictoryGacha", "Victory"}, {"DailyGacha", "Daily"}, {"PVPGacha", "PvP"}};
    const std::string id = call.Text("event_type_id");
    const Value event = call.content.Row("GachaEvents", id);
    if (event && !event["Start"].Text().empty()) reason.Set("desc", "Limited Time");
    else
        for (const auto& [name, description] : kEvents)
            if (id == name) reason.Set("desc", description);
    reason["extra"].Set("gacha_pack", call.Int("amount"));
}

} // namespace

Value ReasonOf(const Call& call)
{
    const auto& row = RowOf(call);
    const Value reason = ValueMap{{"type", row.type}, {"desc", row.description}, {"id", NewId()}, {"extra", ValueMap{}}};
    if (!row.context.empty()) reason["extra"].Set("context", call.Text(row.context));
    if (row.path == "lk_battle/get_match_results") TellBattle(call, reason);
    if (row.type == "gacha" && row.description.empty()) TellGacha(call, reason);
    return reason;
}

bool IsTold(const Call& call, int64_t change)
{
    const ToldByGame told = RowOf(call).told;
    return told == ToldByGame::All || (told == ToldByGame::Price && change < 0);
}
