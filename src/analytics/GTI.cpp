/*
 * Translates the type and description of a change in the player's holdings into the words of a
 * report, by way of two constant tables. The constructor with a type fills a fresh object from
 * kBeginnings; Reclassify goes through kReports and overwrites what a matching row names. Both
 * leave the work to Apply, which takes the rows from top to bottom and lets later ones win, so the
 * order of the rows matters. The constructor from a record uses neither table.
 */
#include "analytics/GTI.h"

#include "core/TFUtils.h"
#include "engine/core/Text.h"

#include <span>

namespace {

// For changes of these types and descriptions, several separated by "|"; no description stands for all. What a row leaves out stays
// as it was.
struct Meaning {
    // Rows hold views, so what they point to must outlive them; the literals below do. Fields left
    // off the end of a row are empty views, which Apply takes as no change.
    std::string_view types, descriptions;
    std::string_view subtype, direction, area, place; // transactionSubtype, transactionType, referenceType, referenceSubtype
};
// In place of a word:
constexpr std::string_view kAsWritten = "=";   // the description
// "Versus Shop" becomes "versus_shop". The marks work only as the whole word in one of a row's
// last four fields; among types or descriptions they would be compared as plain text.
constexpr std::string_view kDescription = "~"; // the same in lower case, with "_" for each space
constexpr std::string_view kId = "#";          // that of the transaction

// General rows stand before the special ones of their type, since each match writes over the one
// before. Type "gacha" with "Daily" first gets spend and loot, then daily_open and daily, and
// keeps all four; with a description that no row lists it ends with spend and loot alone. A
// general row placed last would replace the direction and area of a special one. Types without a
// general row, such as "use", give nothing for an unlisted description.
constexpr Meaning kBeginnings[] = {
    {"gacha", "", "", "spend", "loot"},
    {"gacha", "Daily", "daily_open", "", "", "daily"},
    {"gacha", "Limited Time", "limited_time_open", "", "", "limited_time"},
    {"gacha", "Social Box", "vault_open", "", "", "vault"},
    {"gacha", "Victory", "victory_open", "", "", "victory"},
    {"gacha", "sgb_level_up", "vault_level_up", "", "", "vault"},
    {"battle", "", "", "earn", "battle"},
    {"battle", "Limited Time Quest", "battle_end_reward", "", "", "limited_time_tour"},
    {"battle", "fight_card", "battle_end_reward", "", "", "gauntlet_blitz"},
    {"battle", "invasion", "battle_end_reward", "", "", "faction_invasion"},
    {"battle", "PvP", "battle_end_reward", "", "", "showdown"},
    {"battle", "PvE", "battle_end_reward", "", "", "the_road"},
    {"battle", "regular_ticketed|regular_ticketed_enforcer|premium_ticketed", kAsWritten, "", "", "limited_time_tour"},
    {"progression", "", "", "spend", "roster"},
    {"progression", "Superstar Awakening", "character_awake", "", "", "character"},
    {"progression", "Superstar Fuse", "character_fuse", "", "", "character"},
    {"progression", "Superstar Hollow Star Fill", "character_star_fill", "", "", "character"},
    {"progression", "Superstar Level Up|level_up", "character_level_up", "", "", "character"},
    {"progression", "Ability Skill Up", "character_move_level_up", "", "", "character"},
    {"progression", "Superstar Evolve", "character_evolve", "", "", "character"},
    {"progression", "Superstar Recruit", "character_recruit", "", "", "character"},
    {"progression", "mailbox_delivered", "mailbox_deliver", "", "", "character"},
    {"progression", "Action_Slot_Unlock", "perk_slot_unlock", "", "", "perk"},
    {"progression", "Action_Perk_Unlock", "perk_unlock", "", "", "perk"},
    {"progression", "Action_Perk_Upgrade", "perk_upgrade", "", "", "perk"},
    {"progression", "skill_rune_earn|buff_rune_earn|strap_earn", kAsWritten, "", "", "equipment"},
    {"rewards|rewards_web_portal", "", "", "earn", "profile", "rewards"},
    {"rewards|rewards_web_portal", "tutorial", "tutorial"},
    {"rewards|rewards_web_portal", "faction_mission", "faction_mission_reward"},
    {"use", "consumable|Health", "consume_use", "consume", "battle"},
    {"use", "Limited Time Quest", "consume_use", "consume", "battle", "limited_time_tour"},
    {"use", "fight_card", "consume_use", "consume", "battle", "gauntlet_blitz"},
    {"use", "premium_fight_card", "consume_use", "consume", "battle", "vip_gauntlet_blitz"},
    {"use", "faction_invasion", "consume_use", "consume", "battle", "faction_invasion"},
    {"use", "PvE", "consume_use", "consume", "battle", "the_road"},
    {"use", "contract", "contract_use", "spend", "roster", "entourage"},
    {"use", "faction_token", "faction_token_use", "spend", "faction", "head_office"},
    {"admin", "Admin", "admin", "earn", "profile", "message"},
    {"alliance", "level_up", "faction_level_up", "earn", "faction", "head_office"},
    {"alliance", "complete_faction_mission", "expedition_return", "earn", "faction", "expedition_center"},
    {"alliance", "player_merch_store", "purchase", "spend", "store", "faction"},
    {"recycle", "Buy", "recycle", "buy"},
    {"recycle", "Spend", "recycle", "spend"},
    {"debug", "Debug", "debug", "earn"},
};

// Each row here lists its descriptions, so a pair that is not in the table changes nothing. Blank
// words keep what the start has set: "recycle" with "Buy" began as recycle and buy, and its row
// here turns the direction into earn, adds profile and miscellaneous, and leaves the subtype
// alone.
constexpr Meaning kReports[] = {
    {"alliance", "complete_faction_mission", kDescription, "earn", "faction", "expedition_center"},
    {"alliance", "level_up|reactivation_offer", kDescription, "earn", "faction", "head_office"},
    {"alliance", "player_merch_store", kDescription, "spend", "store", "faction"},
    {"battle", "reactivation_flow|reactivation_offer", "reactivation_battle_reward", "earn", "battle", "reactivation"},
    {"battle", "unknown", "battle_end_reward", "earn", "battle", "miscellaneous"},
    {"battle", "Limited Time Quest", "", "", "", "limited_time_tour"},
    {"battle", "premium_ticketed", "premium_ticketed", "earn"},
    {"buy", "faction_shop", kDescription, "buy", "store", "faction"},
    {"buy", "faction_boss_shop", "", "buy", "", "faction_boss"},
    {"buy", "Versus Shop", kDescription},
    {"buy", "premium_battle_shop", "", "buy", "", "showdown"},
    {"buy", "Continue", "continue"},
    {"debug", "Debug", "debug", "earn", "profile", "miscellaneous"},
    {"duplicate_poster",
        "subscription_signup|Limited Time|Limited Time Quest|contract|fight_card|monthly_calendar|rbe_milestone|Quenvaris|unknown|"
        "autoclear_lootbox|Reactivation Grab Bag|rbe_free_ss|Buy|Grab Bag|Admin|faction_feuds|PvP|Retention|PvE",
        kDescription, "earn", "profile", "duplicate_poster"},
    {"duplicate_poster", "milestone reward|event reward|!!OFFERS_SECTION_MAR2020_SOB|!!OFFERS_SECTION_MAY2020_SIDPW_NAME", kAsWritten,
        "earn", "profile", "duplicate_poster"},
    {"duplicate_poster", "store", "miscellaneous", "earn", "profile", "duplicate_poster"},
    {"faction_boss_reward", "end_of_event|milestone_completed", kDescription, "earn", "faction", "faction_boss"},
    {"faction_group_quest_reward", "milestone_completed", kDescription, "earn", "faction", "group_quest"},
    {"faction_solo_quest_reward", "quest_completed|all_quests_completed", kDescription, "earn", "faction", "solo_quest"},
    {"gacha", "Limited Time", "limited_time_open", "spend", "loot", "limited_time"},
    {"gacha", "Victory", "victory_open", "spend", "loot", "victory"},
    {"iap", "manual|UponLogin|Free Ticket|unknown|reactivation_offer|store|Buy", kDescription, "iap", "store", "main"},
    {"offer_pop_up", "EnterShowdownTournament", "enter_showdown_tournament", "iap", "store", "main"},
    {"offer_pop_up", "RecruitingAnySS", "recruiting_any_ss", "iap", "store", "main"},
    {"offer_pop_up", "UponLogin", "upon_login", "iap", "store", "main"},
    {"offer_pop_up", "manual|reactivation_offer", kDescription, "iap", "store", "main"},
    {"portalrewards", "Portal Offer", "web_reward_inventory_claim", "earn", "profile", "rewards"},
    {"progression", "UponLogin", "upon_login", "spend", "roster", "equipment"},
    {"progression", "manual", kDescription, "spend", "roster", "equipment"},
    {"progression", "Ability Skill Up|Superstar Awakening|Superstar Evolve", kDescription, "spend", "roster", "character"},
    {"recycle", "Spend|Buy", "", "earn", "profile", "miscellaneous"},
    {"regen", "ResourceData|autoclear_lootbox|currency", "regen", "spend", "profile", "miscellaneous"},
    {"reward_web_portal", "claim_tournament_ticket|earn_free_reward|redeem_promo_code", kDescription, "earn", "web", "special_offers"},
    {"reward_web_portal", "earn_milestone_reward", kDescription, "earn", "web", "events/flash_market"},
    {"reward_web_portal", "earn_stamp_card_reward", kDescription, "earn", "web", "stamp_card"},
    {"rewards", "FactionBoss", "faction_boss", "earn", "profile", "rewards"},
    {"rewards", "daily_mission", kDescription, "earn", "profile", "daily"},
    {"rewards", "apple_connect|sc_connect|fb_connect|reactivation_welcome_reward|player_profile_level_up|tutorial|unknown", kDescription,
        "earn", "profile", "rewards"},
    {"use", "Limited Time Quest", "limited_time_quest_use", "consume", "battle", "limited_time_tour"},
    {"use", "PvE", "pve_use", "consume", "battle", "the_road"},
    {"use", "consumable", "consumable_use", "consume", "battle", "miscellaneous"},
    {"web_currency_spend", "retry_trivia|play_trivia", kDescription, "spend", "web", "trivia"},
    {"web_currency_spend", "buy_mega_reroll|buy_item|buy_standard_reroll", kDescription, "spend", "web", "flash_market"},
    {"web_currency_spend", "earn_item", kDescription, "earn", "web", kId},
    {"web_currency_spend", "earn_trivia_reward", kDescription, "earn", "web", "trivia"},
    {"web_flash_market_re_roll_canceled|web_flash_market_buy_item_canceled", "not_enough_ruby_coins|not_enough_webcoin_coins", kDescription,
        "spend", "web", "flash_market"},
    {"web_portal_iap", "earn_currency_exchange_reward|earn_item", kDescription, "earn", "web", "special_offers"},
};

// Compares whole entries, case included, so "Limited Time" does not match the entry "Limited Time
// Quest". An empty list counts as one empty entry.
bool IsAmong(std::string_view all, std::string_view one)
{
    for (size_t start = 0; start <= all.size();) {
        // No "|" follows the last entry, so find gives npos and min cuts that to the size. For
        // "a|b" the pieces run from 0 to 1 and from 2 to 3; start is then 4, past the size of 3,
        // and the loop ends.
        const size_t end = std::min(all.find('|', start), all.size());
        if (all.substr(start, end - start) == one) return true;
        start = end + 1;
    }
    return false;
}

// The id is written only where a row has kId: for "web_currency_spend" with "earn_item" the
// referenceSubtype becomes the id itself.
void Apply(std::span<const Meaning> rows, GTI& gti, std::string_view type, std::string_view description, const std::string& id)
{
    const auto set = [&](std::string& field, std::string_view word) {
        // The marks have to be tested before the plain word, or "=" itself would land in the
        // field.
        if (word == kAsWritten) field = description;
        else if (word == kDescription) field = ReplaceAll(ToLower(description), " ", "_");
        else if (word == kId) field = id;
        else if (!word.empty()) field = word;
    };
    for (const Meaning& row : rows) {
        // A row without descriptions needs its own test, because IsAmong would find nothing but an
        // empty description in it.
        if (!IsAmong(row.types, type) || !(row.descriptions.empty() || IsAmong(row.descriptions, description))) continue;
        set(gti.transactionSubtype, row.subtype);
        set(gti.transactionType, row.direction);
        set(gti.referenceType, row.area);
        set(gti.referenceSubtype, row.place);
    }
}

} // namespace

// Takes the words as the record has them, with an empty string as the fallback for each. Type and
// description are not kept, so Reclassify needs them from its caller.
GTI::GTI(const Value& record)
    : transactionSubtype(TFUtils::LoadString(record, "transaction_subtype", "")),
      referenceType(TFUtils::LoadString(record, "reference_type", "")),
      referenceSubtype(TFUtils::LoadString(record, "reference_subtype", "")),
      transactionId(TFUtils::LoadString(record, "transaction_id", "")),
      transactionType(TFUtils::LoadString(record, "transaction_type", "")),
      referenceId(TFUtils::LoadString(record, "reference_id", ""))
{
}

// transactionId is set directly, whatever the table says. No row has a field for referenceId,
// which stays empty; without a matching row the other words stay empty too.
GTI::GTI(std::string_view type, std::string_view description, const std::string& id) : transactionId(id)
{
    Apply(kBeginnings, *this, type, description, id);
}

// Works on top of the words already there: "progression" with "Superstar Evolve" goes from
// character_evolve to superstar_evolve, while its direction, area and place are written again with
// the same values. The id given here does not replace transactionId.
void GTI::Reclassify(std::string_view type, std::string_view description, const std::string& id)
{
    Apply(kReports, *this, type, description, id);
}
