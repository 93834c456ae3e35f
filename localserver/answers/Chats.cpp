#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/people/Club.h"
#include "localserver/people/Life.h"
#include "localserver/people/Talk.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <set>

// What people say to everybody and to their faction, how they help each other's superstars, and the logs that tell of it.
namespace {

constexpr int64_t kMinute = 60, kHour = 60 * kMinute;

bool IsRecent(const Act& act) { return act.time > NowSeconds() - kHour; }
// What was said while the player was away only stands in the history.
int64_t Earlier(const Act& act) { return act.time < NowSeconds() - kMinute ? act.time : 0; }

// ---- Everybody. Others talk in each room.

Habit TalkingInHall(const Call& call)
{
    const Value* room = call.player.Find("chat_room");
    return {.seed = Fate(room ? room->Text() : "", 1), .crowd = room ? Crowd() : Crowd{0, 0}, .every = 2 * kMinute};
}

void SayInHall(Call& call, const Act& act)
{
    if (!IsRecent(act)) return;
    const std::string line = Talk::LineInTurn(call, Talk::kHall, TalkingInHall(call), act);
    call.Publish("ChatGlobal_" + call.player["chat_room"].Text(), Talk::MakeMessage(Person(act.who), line, act.time), Earlier(act));
}

// Who comes reads what was said in the last hour.
void EnterHall(Call& call)
{
    const std::string room = call.Text("global_chat_id");
    if (call.player.Contains("chat_room") && call.player["chat_room"].Text() == room) return;
    call.player.Set("chat_room", room);
    for (const Act& act : ActsBetween(TalkingInHall(call), NowSeconds() - kHour, NowSeconds())) SayInHall(call, act);
}

// ---- The faction

Crowd Mates(const Call& call)
{
    const Club own(call.player);
    return own ? own.People() : Crowd{0, 0};
}
bool IsMate(const Call& call, const Act& act) { return Club(call.player).Has(act.who); } // who was one may be gone

std::string ChannelOf(const Call& call) { return "Chat" + Club(call.player).Id(); }

Habit TalkingOnSofa(const Call& call) { return {.seed = 1, .crowd = Mates(call), .every = 20 * kMinute}; }

void SayOnSofa(Call& call, const Act& act)
{
    if (!IsMate(call, act)) return;
    call.Publish(ChannelOf(call),
        Talk::MakeMessage(
            Person(act.who), Talk::LineInTurn(call, Talk::kSofa, TalkingOnSofa(call), act), act.time, Club(call.player).Name()),
        Earlier(act));
}

// ---- Calls for help. The player's and those of his mates stand in his record until they are answered or too old.

constexpr int kHelpsNeeded = 5;
constexpr int64_t kFreeTokens = 5; // each day

ValueList& Calls(const Call& call)
{
    if (!call.player.Contains("help_calls")) call.player.Set("help_calls", ValueList());
    ValueList& calls = call.player["help_calls"].List();
    calls.RemoveIf([](const Value& each) { return each["timeExpire"].To<int64_t>() <= NowSeconds(); });
    return calls;
}

bool IsOpen(const Value& each) { return AmountIn(each, "progressCurrent") < AmountIn(each, "progressMax"); }

void Ask(Call& call, const std::string& who, const std::string& name, const Value& superstar, int64_t time, int64_t end)
{
    const Value asked = ValueMap{{"UserId", who}, {"playerName", name}, {"wrestlerId", superstar}, {"timeSubmission", time},
        {"timeExpire", end}, {"progressCurrent", 0}, {"progressMax", kHelpsNeeded}};
    Calls(call).push_back(asked);
    call.Publish(ChannelOf(call), ValueList{Message::GET_HEAL_REQUEST, 0, asked, time});
}

// Once for each superstar.
void AskForHelp(Call& call)
{
    const Value superstar = call.Text("wrestlerId"), self = call.player["id"];
    const bool isAsked = Calls(call).Any([&](const Value& each) { return each["UserId"] == self && each["wrestlerId"] == superstar; });
    if (isAsked || Mates(call).count == 0) return call.Refuse(Message::HEAL_REQUEST_SENT, Refusal::HELPJOBALREADYEXISTS);
    Ask(call, self.Text(), call.player["name"].Text(), superstar, call.Int("timeSubmission"), call.Int("timeExpire"));
    call.Send(Message::HEAL_REQUEST_SENT);
}

void Help(Call& call, const Value& asked, const std::string& helper, const std::string& name)
{
    const int64_t progress = AddTo(asked, "progressCurrent", 1);
    const bool isPlayers = asked["UserId"] == call.player["id"];
    const Value healed = isPlayers && progress >= kHelpsNeeded ? HealByHelp(call, asked["wrestlerId"].Text()) : Value(ValueMap());
    call.Publish(
        ChannelOf(call), ValueList{Message::GET_ACCEPT_HEAL, 0,
                             ValueMap{{"UserId", asked["UserId"]}, {"helperPlayerId", helper}, {"wrestlerId", asked["wrestlerId"]},
                                 {"timeSubmission", asked["timeSubmission"]}, {"progressCurrent", progress}, {"progressMax", kHelpsNeeded}},
                             healed, NowSeconds()});
    if (isPlayers)
        call.Publish("HealLog" + call.player["id"].Text(),
            ValueMap{{"username", name}, {"wrestlerId", asked["wrestlerId"]}, {"TimestampSubmissionMS", NowMilliseconds()}});
}

void HelpMate(Call& call)
{
    const ValueList& calls = Calls(call);
    const auto asked = std::ranges::find_if(calls, [&](const Value& each) {
        return each["UserId"].Text() == call.Text("otherPlayerId") && each["wrestlerId"].Text() == call.Text("wrestlerId") && IsOpen(each);
    });
    call.Give("FactionToken", 0); // whoever asks again has missed the reply
    if (asked == calls.end() || !Club(call.player).Has(Person::Find(call.Text("otherPlayerId")).number)) // one of them may be gone
        return call.Refuse(Message::ACCEPT_HEAL_SENT, Refusal::HELPJOBNOTFOUND);
    if (!call.Pay("FactionToken", 1)) return call.Refuse(Message::ACCEPT_HEAL_SENT, Refusal::INSUFFICIENTFUNDS);
    Help(call, *asked, call.player["id"].Text(), call.player["name"].Text());
    AddTo(call.player, "helps_given", 1);
    call.Send(Message::ACCEPT_HEAL_SENT);
    Did(call, {"helpMate"});
}

// Whoever looks in on his mates finds new tokens once a day.
void OwnCalls(Call& call)
{
    const int64_t today = NowSeconds() / kSecondsPerDay, missing = kFreeTokens - call.BalanceOf("FactionToken");
    if (AmountIn(call.player, "token_day") != today && missing > 0 && Mates(call).count > 0) {
        call.player.Set("token_day", today);
        call.Give("FactionToken", missing);
    }
    call.Send(Message::GET_HEAL_REQUEST_DATA, Talk::OwnCalls(call));
}

// Somebody helps those who ask, the player first.
Habit Helping(const Call& call)
{
    const Value* calls = call.player.Find("help_calls");
    const bool isNeeded = calls && std::ranges::any_of(calls->List(), IsOpen);
    return {.seed = 2, .crowd = isNeeded ? Mates(call) : Crowd{0, 0}, .every = 20};
}

void HelpOut(Call& call, const Act& act)
{
    if (!IsMate(call, act)) return;
    const Person helper(act.who);
    const Value* chosen = nullptr;
    for (const Value& each : Calls(call)) {
        const bool isPlayers = each["UserId"] == call.player["id"];
        if (!IsOpen(each) || each["UserId"].Text() == helper.Id() || (!isPlayers && act.luck % 12 != 0)) continue; // they leave him some
        if (!chosen || isPlayers) chosen = &each;
    }
    if (chosen) Help(call, *chosen, helper.Id(), helper.Name());
}

Habit Asking(const Call& call) { return {.seed = 3, .crowd = Mates(call), .every = 40 * kMinute}; }

void AskMates(Call& call, const Act& act)
{
    constexpr int64_t kHurtFor = 2 * kHour;
    if (!IsMate(call, act)) return;
    const Person person(act.who);
    const ValueList& cast = call.content.Table("Wrestler").List();
    if (act.time + kHurtFor > NowSeconds())
        Ask(call, person.Id(), person.Name(), cast[act.luck % cast.size()]["ID"], act.time, act.time + kHurtFor);
}

// ---- What happens in the faction

Value MakeLog(int type, int64_t time, const Value& data) { return ValueMap{{"type", type}, {"time", time * 1000}, {"data", data}}; }

Habit Rising(const Call& call) { return {.seed = 4, .crowd = Mates(call), .every = 3 * kHour}; }

void TellOfRise(Call& call, const Act& act)
{
    enum { Promoted = 103, Evolved = 112, Pulled };
    if (!IsMate(call, act)) return;
    const Person person(act.who);
    const Club club(call.player);
    const ValueList& cast = call.content.Table("Wrestler").List();
    const bool isOfficer = club.RoleOf(act.who) == "Officer" && club.OwnRole() != "Leader"; // who leads knows whom he has promoted
    const Value data = ValueMap{{"UDID", person.Id()}, {"member_name", person.Name()}, {"ss_id", cast[act.luck / 2 % cast.size()]["ID"]},
        {"role", "Officer"}, {"member_name_by", Person(club.Base().First()).Name()}};
    const int type = isOfficer ? Promoted : act.luck % 2 ? Evolved : Pulled;
    call.Publish("ActivitiesTrackedLog" + call.player["faction"]["syndicate_id"].Text(), MakeLog(type, act.time, data), Earlier(act));
}

// Before the player has come. Of those who come later, the faction's door tells.
Habit Arriving(const Call& call)
{
    const Club club(call.player);
    return {.seed = 5, .crowd = club && !club.IsFounded() ? club.People() : Crowd{0, 0}, .every = 12 * kHour};
}

void TellOfArrival(Call& call, const std::string& id, const std::string& name, int64_t time)
{
    enum { Joined = 101 };
    const Value faction = call.player["faction"]["syndicate_id"];
    call.Publish("ActivitiesTrackedRecruitment" + faction.Text(),
        MakeLog(Joined, time,
            ValueMap{
                {"UDID", id}, {"UserName", name}, {"TargetAlliance", Club(call.player).Name()}, {"TimestampSubmissionMS", time * 1000}}),
        time < NowSeconds() - kMinute ? time : 0);
}

const Doing kDoings[] = {
    {TalkingInHall, SayInHall, Doing::Pace::OnTheWay},
    {TalkingOnSofa, SayOnSofa},
    {Helping, HelpOut},
    {Asking, AskMates},
    {Rising, TellOfRise},
};

const Answer kAnswers[] = {
    {"POST account/update_chat/", EnterHall},
    {"POST lk_healtask/request_heal/", AskForHelp},
    {"POST lk_healtask/accept_heal_request/", HelpMate},
    {"POST ic_syndicate/get_heal_request_data/", OwnCalls},
};

} // namespace

ValueList Talk::OwnCalls(Call& call)
{
    ValueList own;
    for (const Value& each : Calls(call))
        if (each["UserId"] == call.player["id"] && IsOpen(each)) own.push_back(each);
    return own;
}

// He reads what has happened in the last days, and his mates that he is there.
void Talk::WelcomeToFaction(Call& call)
{
    constexpr int64_t kShown = 3 * kSecondsPerDay;
    const int64_t now = NowSeconds();
    for (const Act& act : ActsBetween(Rising(call), now - kShown, now)) TellOfRise(call, act);
    std::set<int> told;
    for (const Act& act : ActsBetween(Arriving(call), now - kShown, now))
        if (IsMate(call, act) && told.insert(act.who).second) TellOfArrival(call, Person(act.who).Id(), Person(act.who).Name(), act.time);
    const std::string id = call.player["id"].Text(), name = call.player["name"].Text(),
                      faction = call.player["faction"]["syndicate_id"].Text();
    TellOfArrival(call, id, name, now);
    const Value joined =
        ValueMap{{"UDID", id}, {"UserName", name}, {"Message", "!!FACTION_SYS_MES_JOINED"}, {"TargetAlliance", Club(call.player).Name()},
            {"TimestampSubmissionMS", now * 1000}, {"Type", "Management"}, {"Polarity", "Positive"}};
    call.Publish("Chat" + faction, joined);
}

static const bool s_added = AddAnswers(kAnswers);
extern const Doings kChatDoings = kDoings;
