#include "localserver/Answers.h"

#include "engine/core/Text.h"

// Requests that the game may send and that need no particular answer: it goes on with an empty one.
static constexpr char kPaths[] = R"(
    account/fb_connect ic_billing/r32/cheat_expire_subscriptions ic_billing/r32/cheat_remove_subscriptions
    ic_mail/flag_mail ic_mail/get_mail ic_mail/get_mail_range ic_mail/get_mailbox
    ic_mail/send_user_mail ic_mail/send_user_mail_by_name ic_multiplayer/change_player_name ic_multiplayer/multiplayer_game
    ic_syndicate/accept_invite ic_syndicate/add_inregular_members ic_syndicate/add_regular_members
    ic_syndicate/block_syndicate ic_syndicate/block_user ic_syndicate/buy_syndicate_color ic_syndicate/check_faction_status
    ic_syndicate/check_player_status
    ic_syndicate/create_dummy_faction ic_syndicate/decline_invite ic_syndicate/demote_syndicate_member ic_syndicate/disband_syndicate
    ic_syndicate/does_syndicate_exist ic_syndicate/fake_player_status ic_syndicate/get_open_syndicates_by_name
    ic_syndicate/invite_to_syndicate ic_syndicate/migrate_syndicate_to_r12
    ic_syndicate/promote_syndicate_member ic_syndicate/revoke_invite
    ic_syndicate/set_syndicate_color ic_syndicate/set_syndicate_language ic_syndicate/unblock_syndicate ic_syndicate/unblock_user
    ic_syndicate/update_last_online lk_belt_rune/debug_add_mail_reward lk_enterprise/buy_shared_item
    lk_enterprise/cheat_faction_exp lk_enterprise/cheat_faction_level
    lk_enterprise/cheat_faction_tier_up_items lk_enterprise/cheat_join_mission lk_enterprise/cheat_legendary_mission
    lk_enterprise/cheat_lockbox_clear lk_enterprise/cheat_lockbox_point lk_enterprise/cheat_mission_rush_token
    lk_enterprise/cheat_mission_state lk_enterprise/cheat_reset_mission_tutorial lk_enterprise/cheat_user_merch_item
    lk_faction_feud/faction_feud/claim_opponent lk_faction_feud/faction_feud/fill_team_with_bots
    lk_faction_feud/faction_feud/generate_opponents lk_faction_feud/faction_feud/get_brawl_progress
    lk_faction_feud/faction_feud/get_current_team lk_faction_feud/faction_feud/get_faction_feud_rosters
    lk_faction_feud/faction_feud/get_feud_state lk_faction_feud/faction_feud/get_individual_faction_feud_roster
    lk_faction_feud/faction_feud/get_leaderboard lk_faction_feud/faction_feud/get_pending_team_data
    lk_faction_feud/faction_feud/get_previous_leaderboard lk_faction_feud/faction_feud/get_previous_user_leaderboard
    lk_faction_feud/faction_feud/get_team_data lk_faction_feud/faction_feud/get_user_leaderboard
    lk_faction_feud/faction_feud/join_faction_feud_matchmaker lk_faction_feud/faction_feud/join_team
    lk_faction_feud/faction_feud/leave_team lk_faction_feud/faction_feud/release_opponent
    lk_faction_feud/faction_feud/remove_individual_faction_feud_roster lk_faction_feud/faction_feud/save_individual_faction_feud_roster
    lk_faction_feud/get_feud
    lk_grabbag/debug_add_bag lk_grabbag/get_purchasable_bags lk_healtask/get_pip_count
    lk_invasion/overall/write_invasion_debug_log
    lk_inventory/get_currency_regen_timers lk_match/r25/match/end_match
    lk_match/r25/match/start_match lk_modular_pve/end_match lk_modular_pve/start_match
    lk_newbie/debug/add_quest_progress lk_newbie/debug/change_quest_state lk_newbie/debug/end_current_newbie_rbe
    lk_newbie/debug/end_newbie lk_newbie/debug/reset_all_quests lk_newbie/debug/reset_quest lk_newbie/debug/skip_all_quests
    lk_newbie/debug/skip_quest
    lk_reactivation/debug_complete_challenge
    lk_reactivation/debug_unlock_challenge lk_rules_events/get_active_events lk_sbg/add_point
    lk_sbg/get_joined_box_pubnub_channels lk_sbg/reset_box
    lk_superstars/superstar/shard/debug_add_shards lk_superstars/superstar/shard/debug_reset_all_shards
    lk_superstars/superstar/update_entourage lk_superstars/superstar/update_trainers
    lk_tournament/r6/syndicate_lb
    lk_userdata/debug_reset_fbconnect_reward lk_userdata/debug_reset_free_bag 
    lk_userdata/get_daily_gacha_token lk_userdata/get_user_badges
    lk_userdata/get_user_data lk_userdata/get_user_posters
    lk_userdata/reset_tutorial lk_userdata/reset_user_from_tutorial lk_versus/battle/end_battle lk_versus/battle/start_battle
    pve/get_league_map_template)";

bool IsUnansweredRequest(std::string_view path)
{
    static const List<std::string> paths = Split(ReplaceAll(kPaths, "\n", " "), ' ');
    return !path.empty() && paths.Contains(path);
}
