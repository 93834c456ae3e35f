#include "engine/core/Json.h"
#include "localserver/Answers.h"

// Factions, their missions and shops, the feud, invasions and boss events. The player starts without a faction.
namespace {

// The time as the publish/subscribe service counts it, in steps of 100 ns.
std::string TimeToken() { return std::to_string(NowMilliseconds() * 10000); }

Value Member(const std::string& id, const std::string& name, const std::string& role, int power)
{
    return ValueMap{{"id", id}, {"name", name}, {"role", role}, {"last_online", NowMilliseconds()}, {"power", power}, {"player_league", 3}};
}

Value Faction(const std::string& id, const std::string& name, const std::string& about, const std::string& logo, ValueList members)
{
    ValueList ids;
    for (const Value& member : members) ids.push_back(member["id"]);
    return ValueMap{{"syndicate_id", id}, {"syndicate_display_name", name}, {"syndicate_description", about}, {"syndicate_symbol", logo},
        {"recruitment_status", "open"}, {"league_req", 1}, {"syndicate_level", 1}, {"syndicate_xp", 0}, {"syndicate_power", 900},
        {"member_count", ids.Count()}, {"max_count", 30}, {"owner_id", ids.empty() ? Value("") : ids[0]}, {"member_ids", ids},
        {"invited_user_ids", ValueList{}}, {"pending_join_user_ids", ValueList{}}, {"blocked_user_ids", ValueList{}},
        {"purchased_colors", ValueList{}}, {"user_data", members}};
}

ValueList OpenFactions()
{
    return {Faction("faction-1", "Tea and Trouble", "We meet at four. Bring cake.", "!!ALLIANCELOGOS_L1_NAME",
                {Member("rival-1", "Gwendolyn", "Leader", 900)}),
        Faction("faction-2", "Gnome Alone", "Garden defence since last Tuesday.", "!!ALLIANCELOGOS_L2_NAME",
            {Member("rival-2", "Casimir", "Leader", 850)})};
}

void SendFaction(Call& call)
{
    const Value& faction = call.player["faction"];
    if (faction.IsNull()) return call.Refuse(Message::GET_PLAYER_ALLIANCE, Refusal::SYNDICATENOTFOUND);
    call.Send(Message::GET_PLAYER_ALLIANCE, Json::Write(faction), TimeToken());
}

void SendMembership(Call& call, const Value& faction, const std::string& role)
{
    call.Send(Message::UPDATE_PLAYER_ALLIANCE_DATA, faction["syndicate_id"], role, faction["syndicate_display_name"], "[]", "[]", "[]");
}

void Join(Call& call, const Value& faction, const std::string& role)
{
    Value self = Member(call.player["id"].Text(), call.player["name"].Text(), role, 500);
    faction["user_data"].List().push_back(self);
    faction["member_ids"].List().push_back(self["id"]);
    faction.Set("member_count", faction["member_ids"].Count());
    call.player.Set("faction", faction);
}

void JoinFaction(Call& call)
{
    for (const Value& faction : OpenFactions()) {
        if (faction["syndicate_id"].Text() != call.Text("syndicate_id")) continue;
        Join(call, faction, "Recruit");
        call.Send(Message::JOIN_ALLIANCE, faction["syndicate_id"], faction["syndicate_display_name"], TimeToken());
        SendFaction(call);
        return SendMembership(call, faction, "Recruit");
    }
    call.Refuse(Message::JOIN_ALLIANCE, Refusal::SYNDICATEFULL);
}

void CreateFaction(Call& call)
{
    for (const Value& faction : OpenFactions())
        if (faction["syndicate_display_name"].Text() == call.Text("name"))
            return call.Refuse(Message::ALLIANCE_CREATED, Refusal::SYNDICATEALREADYEXISTS);
    Value faction = Faction("faction-" + NewId(), call.Text("name"), call.Text("description"), call.Text("symbol"), {});
    Join(call, faction, "Leader");
    call.Send(Message::ALLIANCE_CREATED, Json::Write(faction), TimeToken());
    SendMembership(call, faction, "Leader");
}

void LeaveFaction(Call& call)
{
    call.player.Set("faction", nullptr);
    call.Send(Message::LEAVE_ALLIANCE, call.Text("syndicate_id"));
}

void Badges(Call& call)
{
    int64_t tomorrow = NowSeconds() + kSecondsPerDay;
    call.Send(Message::GET_FACTION_BADGES_RESPONSE, ValueMap{{"list_expeditions", ValueList{}}, {"group_quest_reset_at", tomorrow},
                                                        {"solo_quest_reset_at", tomorrow * 1000}, {"faction_shop_reset_at", tomorrow}});
}

void Quests(Call& call)
{
    int64_t tomorrow = NowMilliseconds() + kSecondsPerDay * 1000;
    Value group = ValueMap{{"reset_at", tomorrow},
        {"main_quest", ValueMap{{"max_progress", 500}, {"current_progress", 0}, {"claimed_milestone", ValueList{}}}}};
    Value solo = ValueMap{{"reset_at", tomorrow}, {"solo_quest_finish_claimed", false},
        {"quest_list", ValueMap{{"EarnFactionCurrency", ValueMap{{"claimed", false}, {"current_progress", 5}, {"progress_max", 5}}}}}};
    call.Send(Message::GET_FACTION_QUESTS_RESPONSE, ValueMap{{"quest_enable", true}, {"faction_tier_index", 0}, {"group_quest_data", group},
                                                        {"side_quest_data", ValueList{}}, {"solo_quest_data", solo}});
}

void Enterprise(Call& call)
{
    Value slot = ValueMap{{"id", 12}, {"state", 1}, {"time_left", 0}, {"member_count", 0}, {"enable_bo", 1}, {"ss_ids", ValueList{}},
        {"bo_ids", ValueList{3, 4}}};
    Value store =
        ValueMap{{"user_store", ValueList{}}, {"faction_store", ValueList{}}, {"user_lo_store", ValueList{}}, {"last_view_store", 0}};
    call.Send(Message::GET_PLAYER_FACTION,
        ValueMap{{"faction_currency", 0}, {"r47_faction_currency", call.player["currencies"]["R47_FactionCurrency"]},
            {"pr_office", ValueMap{{"mission_slots", ValueList{slot}}}},
            {"head_office", ValueMap{{"lockbox", ValueMap{{"user_point", 0}, {"lockbox_point", 0}}}}}, {"merch_store", store},
            {"inventory", ValueMap{{"items", ValueList{}}}}, {"last_update", 1}, {"claimed_tutorial_reward", 1}});
}

void ListOpenFactions(Call& call) { call.Send(Message::GET_OPEN_ALLIANCES, Json::Write(OpenFactions())); }

const Answer kAnswers[] = {
    {"POST ic_syndicate/get_player_syndicate/", SendFaction},
    {"POST ic_syndicate/get_faction_badges/", Badges},
    {"POST ic_syndicate/get_open_syndicates/", ListOpenFactions},
    {"POST ic_syndicate/get_all_syndicates_by_name/",
        [](Call& call) { call.Send(Message::GET_ALL_ALLIANCES_BY_NAME, Json::Write(OpenFactions())); }},
    {"POST ic_syndicate/join_syndicate/", JoinFaction},
    {"POST ic_syndicate/create_syndicate/", CreateFaction},
    {"POST ic_syndicate/apply_to_syndicate/", [](Call& call) { call.Send(Message::APPLY_TO_ALLIANCE_SENT, call.Text("syndicate_id")); }},
    {"POST ic_syndicate/leave_syndicate/", LeaveFaction},
    {"POST ic_syndicate/r12/promote_syndicate_member/",
        [](Call& call) { call.Send(Message::SET_MEMBER_RANK, call.Text("target_user_id"), call.Text("new_rank")); }},
    {"POST ic_syndicate/get_faction_quests/", Quests},
    {"POST ic_syndicate/claim_group_points/", "[47005, 0]"},
    {"POST ic_syndicate/claim_milestone_reward/", "[47006, 0]"},
    {"POST ic_syndicate/claim_solo_quest_reward_all/", "[47002, 0]"},
    {"POST ic_syndicate/get_heal_request_data/", "[266, 0, []]"},
    {"POST ic_syndicate/approve_application/", "[217, 0]"},
    {"POST ic_syndicate/reject_application/", "[219, 0]"},

    {"POST lk_enterprise/get_player_faction/", Enterprise},
    {"POST lk_enterprise/get_faction_state/",
        [](Call& call) { call.Send(Message::GET_FACTION_STATE, ValueMap{{"last_update", call.Int("last_update")}}); }},
    {"POST lk_enterprise/join_mission/", "[271, 0]"},
    {"POST lk_enterprise/rush_mission/", R"([272, 0, {"state": 5, "time_left": 0}])"},
    {"POST lk_enterprise/get_mission_member_list/", R"([279, 0, {"joined_members": []}])"},
    {"POST lk_enterprise/update_last_view_store/",
        [](Call& call) { call.Send(Message::UPDATE_LAST_VIEW_STORE_TIME, ValueMap{{"last_view_store", NowSeconds()}}); }},
    {"POST lk_enterprise/buy_user_item/", R"([282, 0], [287, 0, {"items": []}])"},
    {"POST lk_healtask/accept_heal_request/", "[4004, 0]"},

    // Between two feuds, and between two invasions.
    {"POST lk_ff/get_feud_state/", "[56500, 0, {}]"},
    {"POST lk_ff/get_team_data/", "[56503, 0, {}]"},
    {"POST lk_ff/save_feud_roster/", "[56507, 0]"},
    {"POST lk_ff/join_team/", "[56513, 0]"},
    {"POST lk_ff/leave_team/", "[56514, 0]"},
    {"POST lk_ff/claim_opponent/", "[56501, 0]"},
    {"POST lk_ff/release_opponent/", "[56502, 0]"},
    {"POST lk_ff/get_update_leaderboard/", R"([56505, 0, {"feud_lb": [], "user_lb": [], "user_lb_rm": []}])"},
    {"POST lk_invasion/overall/get_invasion_data/", "[28001, 0, {}]"},
    {"POST lk_invasion/overall/get_invasion_state/", R"([28003, 0, {"invasion_state": ""}])"},
    {"POST lk_invasion/overall/get_syndicates_symbol/", R"([28006, 0, {"symbols": ["", "", ""]}])"},
    {"POST lk_invasion/map/get_map_data/", R"([28201, 0, {"teams": [], "map_data": [], "results": []}])"},
    {"POST lk_invasion/map/get_element_data_detail/", "[28204, 0, {}]"},
    {"POST lk_invasion/team/get_teams_info/", "[28101, 0, []]"},
    {"POST lk_faction_boss/get_boosts/", R"([53023, 0, {"qol_boost": [], "lb_boost": ""}])"},
};

} // namespace

extern const Answers kFactionAnswers = kAnswers;
