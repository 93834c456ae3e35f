#include "localserver/Answers.h"
#include "localserver/InvasionWar.h"
#include "localserver/people/Club.h"
#include "localserver/Prizes.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>

// The teams of an invasion: who is in them, who comes and goes, and what a leader may do.
namespace {

std::string SeasonId(const Call& call)
{
    const Value season = RunningWeeks::RowAt(call.content, "InvasionSeason", "Start", "End", NowSeconds());
    return season ? season["ID"].Text() : "";
}

// ---- Who leads: the first of a faction, and whom a leader has promoted

bool IsLeaderOf(const Call& call, const std::string& faction, const Person& person)
{
    return faction == OwnFactionId(call) ? Club(call.player).RoleOf(person.number) == "Leader"
                                         : person.number == FindFaction(call, faction).First();
}
bool IsLeader(const Call& call, const std::string& team, const Person& person)
{
    const Value own = call.player["invasion"];
    if (own["team"] == Value(team) && own.Contains("roles") && own["roles"].Contains(person.Id())) return own["roles"][person.Id()].Bool();
    return IsLeaderOf(call, FactionIn(team), person);
}

// The highest of his showdowns.
int64_t OwnElo(const Call& call)
{
    int64_t best = 1000;
    if (const Value all = MapIn(call.player, "versus"))
        for (const auto& [tourney, standing] : all.Map()) best = std::max(best, AmountIn(standing, "elo"));
    return best;
}

Value DescribeTeam(const Call& call, const std::string& team, const std::string& own)
{
    const auto nameOf = [&](const std::string& faction) { return faction.empty() ? "No-Syndicate" : NameOfFaction(call, faction); };
    ValueList members;
    for (const Person& person : PeopleIn(call, team)) {
        const std::string home = HomeOf(call, team, person);
        members.push_back(ValueMap{{"player_id", person.Id()}, {"name", person.Name()}, {"level", 3 + int(40 * person.Ability())},
            {"elo", 900 + int(900 * person.Ability())}, {"talent_score", InvasionTalentOf(person)},
            {"is_leader", IsLeader(call, team, person)}, {"faction_id", home}, {"faction_name", nameOf(home)}});
    }
    if (team == own)
        members.push_back(ValueMap{{"player_id", call.player["id"]}, {"name", call.player["name"]}, {"level", PlayerRankOf(call)},
            {"talent_score", OwnInvasionTalent(call)}, {"elo", OwnElo(call)}, {"is_leader", LeadsTeam(call)},
            {"faction_id", OwnFactionId(call)}, {"faction_name", nameOf(OwnFactionId(call))}});
    const Value kept = call.player["invasion"];
    const bool isOpened = team == own && kept.Contains("opened") ? kept["opened"].Bool() : IndexIn(team) == 0;
    return ValueMap{
        {"team_id", team}, {"is_opened", isOpened}, {"faction_name", NameOfFaction(call, FactionIn(team))}, {"members", members}};
}

// The faction's first, and the player's wherever it is: the game takes him for one without a team otherwise.
void TeamsInfo(Call& call)
{
    const std::string own = OwnInvasionTeam(call, FindInvasion(call)), first = OwnFactionId(call).empty() ? "" : OwnFactionId(call) + ":0";
    ValueList teams;
    if (!first.empty()) teams.push_back(DescribeTeam(call, first, own));
    if (!own.empty() && own != first) teams.push_back(DescribeTeam(call, own, own));
    call.Send(Message::GET_INVASION_TEAM_INFO, teams);
}

void TeamInfo(Call& call)
{
    const std::string id = call.Text("team_id"), own = OwnInvasionTeam(call, FindInvasion(call));
    if (FindFaction(call, FactionIn(id)).number == Faction::kNone)
        return call.Refuse(Message::GET_SINGLE_INVASION_TEAM_INFO, Refusal::INVASIONTEAMDATANOTFOUND);
    call.Send(Message::GET_SINGLE_INVASION_TEAM_INFO, DescribeTeam(call, id, own));
}

// ---- Coming and going

void Enter(Call& call, const Invasion& invasion, const std::string& team)
{
    const Value own = OwnInvasion(call, invasion);
    own.Set("team", team);
    own.Set("chosen", !team.empty());
    own.Set("guards", ValueMap());
    own.Set("free", ValueMap());
    own.Set("roles", ValueMap());
    own.Set("gone", ValueMap());
    own.Set("opened", IndexIn(team) == 0);
    own.Map().Remove("fights_for");
}

void JoinTeam(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    if (!invasion.IsPreparation()) return call.Refuse(Message::JOIN_INVASION_TEAM, Refusal::INVASIONINVALIDPHASE);
    const std::string faction = call.Text("faction_id"), team = faction + ":" + std::to_string(call.Int("team_index"));
    if (FindFaction(call, faction).number == Faction::kNone) return call.Refuse(Message::JOIN_INVASION_TEAM, Refusal::INVALIDINPUT);
    if (faction != OwnFactionId(call) && call.Int("team_index") != 0)
        return call.Refuse(Message::JOIN_INVASION_TEAM, Refusal::INVASIONJOINCLOSEDTEAM);
    if (OwnInvasion(call, invasion)["team"] != Value(team)) Enter(call, invasion, team); // who asks again has missed the reply
    call.Send(Message::JOIN_INVASION_TEAM, ValueMap{{"team_id", team}, {"invasion_id", invasion.id}, {"season_id", SeasonId(call)}});
}

void LeaveTeam(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    if (!invasion.IsPreparation()) return call.Refuse(Message::LEAVE_INVASION_TEAM, Refusal::INVASIONINVALIDPHASE);
    const std::string team = OwnInvasion(call, invasion)["team"].Text();
    Enter(call, invasion, "");
    call.Send(Message::LEAVE_INVASION_TEAM, ValueMap{{"team_id", team}, {"invasion_id", invasion.id}, {"season_id", SeasonId(call)}});
}

void SearchTeam(Call& call)
{
    ValueList teams;
    for (int i = 0; i < 3; ++i)
        teams.push_back(
            DescribeTeam(call, Faction(int(Fate(uint64_t(NowSeconds() / 600), OfRival, uint64_t(i)) % Faction::kReserve)).Id() + ":0", ""));
    call.Send(
        Message::SEARCH_INVASION_TEAM_OUTSIDE, ValueMap{{"last_talent_noise", call.Int("last_talent_noise") + 5}, {"teams_info", teams}});
}

// ---- A leader's doings

// False when the player may not, and has been told.
bool MayLead(Call& call, Message message)
{
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnInvasionTeam(call, invasion);
    if (!invasion.IsPreparation()) call.Refuse(message, Refusal::INVASIONINVALIDPHASE);
    else if (team.empty()) call.Refuse(message, Refusal::INVASIONUSERDATANOTFOUND);
    else if (!LeadsTeam(call)) call.Refuse(message, Refusal::NOTENOUGHPRIVILEGES, ValueMap{{"target_player_role", "Member"}});
    else return true;
    return false;
}

// The faction's own leader stays what he is.
void Manage(Call& call, Message message, int news, void (*change)(const Value& own, const std::string& id))
{
    if (!MayLead(call, message)) return;
    const Value own = call.player["invasion"];
    const std::string team = own["team"].Text(), id = call.Text("player_id");
    const std::vector<Person> people = PeopleIn(call, team);
    const auto person = std::ranges::find_if(people, [&](const Person& one) { return one.Id() == id; });
    if (person == people.end()) return call.Refuse(message, Refusal::INVASIONUSERDATANOTFOUND);
    if (message != Message::PROMOTE_INVASION_TEAM_LEADER && IsLeaderOf(call, FactionIn(team), *person))
        return call.Refuse(message, Refusal::NOTENOUGHPRIVILEGES, ValueMap{{"target_player_role", "Leader"}});
    change(own, id);
    call.Send(message, ValueMap{{"player_id", id}, {"target_player_name", person->Name()}});
    call.Publish("invasion_team_" + team,
        ValueMap{{"timetoken", NowMilliseconds()}, {"code", news},
            {"data", ValueMap{{"player_id", id}, {"team_id", team}, {"member_count", int(PeopleIn(call, team).size()) + 1},
                         {"target_player_name", person->Name()}, {"source_player_name", call.player["name"]}}}});
}

void Promote(Call& call)
{
    Manage(call, Message::PROMOTE_INVASION_TEAM_LEADER, 28152, [](const Value& own, const std::string& id) { own["roles"].Set(id, true); });
}
void Demote(Call& call)
{
    Manage(call, Message::DEMOTE_INVASION_TEAM_PLAYER, 28153, [](const Value& own, const std::string& id) { own["roles"].Set(id, false); });
}
void Kick(Call& call)
{
    Manage(call, Message::KICK_INVASION_TEAM_MEMBER, 28154, [](const Value& own, const std::string& id) { own["gone"].Set(id, true); });
}

void SetOpened(Call& call, Message message, bool isOpened)
{
    if (!MayLead(call, message)) return;
    call.player["invasion"].Set("opened", isOpened);
    call.Send(message, ValueMap{{"is_opened", isOpened}});
}

const Answer kAnswers[] = {
    {"POST lk_invasion/team/get_teams_info/", TeamsInfo},
    {"POST lk_invasion/team/get_a_team_info/", TeamInfo},
    {"POST lk_invasion/team/join_team/", JoinTeam},
    {"POST lk_invasion/team/leave_team/", LeaveTeam},
    {"POST lk_invasion/team/player_search_team/", SearchTeam},
    {"POST lk_invasion/team/promote_leader/", Promote},
    {"POST lk_invasion/team/demote_player/", Demote},
    {"POST lk_invasion/team/leader_kick_player/", Kick},
    {"POST lk_invasion/team/open_team_outside/", [](Call& call) { SetOpened(call, Message::OPEN_INVASION_TEAM_OUTSIDE, true); }},
    {"POST lk_invasion/team/close_team_outside/", [](Call& call) { SetOpened(call, Message::CLOSE_INVASION_TEAM_OUTSIDE, false); }},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
