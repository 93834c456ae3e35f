/*
 * Works out how long a player has been away and runs the challenge that a long absence brings.
 * NoteVisit leaves either a "present" flag or a fresh "returning" record in the player;
 * GetProgress opens that record through Begin, CountForReturning adds deeds to it, and Claim pays
 * out its tasks. A record without "segment" is a letter not yet opened. Whatever was earned but
 * not fetched is mailed before a new record replaces the old one. Times are kept in seconds and
 * told to the game in milliseconds.
 */
#include "localserver/Returning.h"

#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/Mailbag.h"
#include "localserver/people/Race.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"

// player["returning"] after a long absence: "gift" as the game reads it; once the letter has been opened also "segment", "start", and
// by task "progress" and "claimed". player["present"] after a short one.
namespace {

constexpr int64_t kLong = 14 * kSecondsPerDay, kShort = 3 * kSecondsPerDay;

// What each kind of task counts, in the order of the game's own list.
constexpr const char* kDeeds[] = {"win", "levelSS", "upgradeMove", "evolveSS", "setTrainer", "contestMilestone", "battle", "claimDay"};
// The index of "win" in kDeeds, so the two must change together. Tasks of this kind also have to
// pass the chapter test in CountForReturning.
constexpr int kPresetBattle = 0;
std::string DeedOf(const Value& task)
{
    const int64_t kind = AmountIn(task, "B1");
    return kind >= 0 && kind < int64_t(std::size(kDeeds)) ? kDeeds[kind] : "";
}

// Callers write through the Value they get here, so it has to go on referring to the player's own
// map. It tests false when there is no record.
Value StateOf(const Call& call) { return MapIn(call.player, "returning"); }
Value SegmentOf(const Call& call, const Value& state)
{
    return state && state.Contains("segment") ? call.content.Row("RCSegment", state["segment"].Text()) : Value();
}
// "start" is in seconds and "A3" in milliseconds, hence the division: an "A3" of 604800000 ends
// the challenge 604800 seconds, or seven days, after its start.
int64_t EndOf(const Value& state, const Value& segment) { return AmountIn(state, "start") + AmountIn(segment, "A3") / 1000; }
bool IsUnderWay(const Call& call)
{
    const Value state = StateOf(call), segment = SegmentOf(call, state);
    return segment && NowSeconds() >= AmountIn(state, "start") && NowSeconds() < EndOf(state, segment);
}

// Somebody with three stars whom the player does not have yet.
std::string ChooseSuperstar(const Call& call)
{
    List<std::string> strangers;
    for (const Value& poster : call.content.Table("Poster").List()) {
        const std::string id = poster.Contains("WrestlerToUnlock") ? poster["WrestlerToUnlock"].Text() : "";
        // An id such as "SS_1053B" is cut to "SS_105", so OwnsGroup is asked about the group and
        // not about this one id.
        if (id.ends_with("3B") && !OwnsGroup(call, id.substr(0, id.size() - 2))) strangers.Add(id);
    }
    // The remainder keeps the index within the list; the empty list is caught first because a
    // remainder by zero is undefined.
    return strangers.empty() ? "" : strangers[size_t(Fate("WelcomeBack", uint64_t(NowSeconds() / kSecondsPerDay)) % strangers.size())];
}

// "Poster_1522B", which brings this superstar.
std::string PosterOf(const Call& call, const std::string& superstar)
{
    for (const Value& poster : call.content.Table("Poster").List())
        if (poster.Contains("WrestlerToUnlock") && poster["WrestlerToUnlock"].Text() == superstar) return poster["ID"].Text();
    return "";
}

// ---- The challenge

int64_t OpensAt(const Value& state, int place) { return AmountIn(state, "start") + place * kSecondsPerDay; }

void TellProgress(Call& call)
{
    const Value state = StateOf(call), segment = SegmentOf(call, state);
    ValueList tasks;
    if (!IsUnderWay(call))
        return call.Send(Message::GET_RC_PROGRESS, ValueMap{{"rc_segment_id", ""}, {"start_time", 0}, {"progression", tasks}});
    for (int i = 0; i < segment["A2"].Count(); ++i) {
        const Value& task = segment["A2"][i];
        const std::string id = task["B0"].Text();
        const int64_t wanted = AmountIn(task, "B2");
        // When CanStillDo says no to what remains of an open task, the task is set to its full
        // count and can be claimed. This happens before the task is told, so the same answer shows
        // it as done.
        if (OpensAt(state, i) <= NowSeconds() && !CanStillDo(call, DeedOf(task), wanted - AmountIn(state["progress"], id)))
            state["progress"].Set(id, wanted);
        tasks.push_back(ValueMap{{"challenge_id", id}, {"progress", AmountIn(state["progress"], id)},
            {"unlock_time", OpensAt(state, i) * 1000}, {"is_claimed", int(state["claimed"].List().Contains(Value(id)))}});
    }
    call.Send(Message::GET_RC_PROGRESS,
        ValueMap{{"rc_segment_id", state["segment"]}, {"start_time", AmountIn(state, "start") * 1000}, {"progression", tasks}});
}

// The letter has been opened: its presents are the player's, and the challenge begins.
void Begin(Call& call, const Value& state)
{
    const int64_t league = std::max<int64_t>(call.Int("league_id"), 1);
    for (const Value& row : call.content.Table("RCSegment").List()) {
        // Both ends of the range belong to it, and the first row that fits is used. If none fits,
        // nothing is given and the letter stays unopened for the next request.
        if (league < AmountIn(row, "A0") || league > AmountIn(row, "A1")) continue;
        // The first part maps items to amounts and the second, if there is one, names a superstar;
        // NoteVisit writes them in this order.
        const Value gift = Json::Parse(state["gift"].Text());
        for (const auto& [item, amount] : gift[0].Map()) GivePrize(call, Portion(item, amount.To<int64_t>()));
        if (gift.Count() > 1) call.Send(Message::RECRUIT_WRESTLER, NewSuperstar(call, gift[1]["superstar"].Text()), call.Reason());
        // From here on the letter counts as opened, which keeps GetProgress from giving the
        // presents again.
        state.Set("segment", row["ID"]);
        state.Set("start", NowSeconds());
        return;
    }
}

void GetProgress(Call& call)
{
    const Value state = StateOf(call);
    if (state && !state.Contains("segment")) Begin(call, state);
    TellProgress(call);
}

void Claim(Call& call)
{
    constexpr Message kReply = Message::CLAIM_RC_REWARD;
    const Value id = call.Text("challenge_id"), state = StateOf(call);
    if (!IsUnderWay(call)) return call.Refuse(kReply, Refusal::ALREADYFINISHED);
    const ValueList& tasks = SegmentOf(call, state)["A2"].List();
    const int place = tasks.FindIndex([&](const Value& task) { return task["B0"] == id; });
    ValueList& claimed = state["claimed"].List();
    // The test for an unknown task has to stay first, since a place of -1 turned into size_t would
    // index far outside the list.
    if (place < 0 || claimed.Contains(id) || AmountIn(state["progress"], id.Text()) < AmountIn(tasks[size_t(place)], "B2"))
        return call.Refuse(kReply, Refusal::CANNOTCLAIMREWARD);
    claimed.push_back(id);
    for (const Value& reward : tasks[size_t(place)]["B4"].List()) GivePrize(call, Portion(reward.Text()));
    call.Send(kReply, id);
}

// Tasks that are done, and whose prizes nobody has claimed in time.
void MailUnclaimed(Call& call)
{
    const Value state = StateOf(call), segment = SegmentOf(call, state);
    if (!segment) return;
    ValueList rewards;
    for (const Value& task : segment["A2"].List()) {
        const Value& id = task["B0"];
        if (state["claimed"].List().Contains(id) || AmountIn(state["progress"], id.Text()) < AmountIn(task, "B2")) continue;
        // Marked as claimed, so that a second call does not mail it again.
        state["claimed"].List().push_back(id);
        rewards.AddAll(task["B4"].List());
    }
    MailLeftBehind(call, "CHALLENGE", rewards);
}

// He has been away once more, and has not opened the letter of last time.
void MailUnopened(Call& call)
{
    const Value state = StateOf(call);
    if (!state || state.Contains("segment")) return;
    ValueList rewards;
    for (const Value& part : Json::Parse(state["gift"].Text()).List())
        for (const auto& [item, amount] : part.Map()) {
            // A number becomes text such as "SoftCurrency:2000"; a text value is a superstar and
            // is mailed as the poster that unlocks it, or left out if no poster does.
            if (!amount.IsText()) rewards.push_back(std::string(item) + ":" + amount.To<std::string>());
            else if (const std::string poster = PosterOf(call, amount.Text()); !poster.empty()) rewards.push_back(poster);
        }
    MailLeftBehind(call, "WELCOME", rewards);
}

// ---- A short absence

void GivePresent(Call& call)
{
    if (!IsPresentWaiting(call)) return call.Refuse(Message::OPEN_REACTIVATION, Refusal::NOTFOUND);
    call.player.Set("present", false);
    ValueList records;
    for (const Portion& prize : {Portion("SoftCurrency", 500), Portion("HealthPack", 2), Portion("GachaToken", 1)})
        records.push_back(Json::Write(GivePrize(call, prize)));
    call.Send(Message::OPEN_REACTIVATION, records);
}

const Answer kAnswers[] = {
    {"POST lk_reactivation/get_reactivation_progression/", GetProgress},
    {"POST lk_reactivation/claim_reactivation_challenge_rewards/", Claim},
    {"POST lk_userdata/get_reactivation_reward/", GivePresent},
};

} // namespace

// The sample player was here today, by the machine's clock.
void NoteVisit(Call& call)
{
    const int64_t now = NowSeconds();
    // Without an earlier visit HoursAhead stands in for the absence: 72 hours make 259200 seconds,
    // just enough for the present, and 336 make 1209600, just enough for the letter.
    const int64_t last = call.player.Contains("last_visit") ? AmountIn(call.player, "last_visit") : now - int64_t(HoursAhead()) * 3600;
    // If the clock has gone back, the later time is kept, so the same days are not counted twice
    // when it moves forward again. Stored before the returns below, so short visits and those of
    // beginners count too.
    call.player.Set("last_visit", std::max(now, last));
    if (call.player["beginner"].Bool() || now - last < kShort) return;
    if (now - last < kLong) return call.player.Set("present", true);
    Call unheard(call.request, call.player, call.content); // the game asks for its mail later
    // Both read the old record, so they must run before it is replaced below. The first acts on an
    // opened letter, the second on an unopened one.
    MailUnclaimed(unheard);
    MailUnopened(unheard);
    ValueList gift{ValueMap{{"SoftCurrency", 2000}, {"GachaToken", 3}, {"HealthPack", 5}}};
    if (const std::string superstar = ChooseSuperstar(call); !superstar.empty()) gift.push_back(ValueMap{{"superstar", superstar}});
    // "progress" and "claimed" start empty but must exist, since later code writes into them; the
    // absent "segment" marks the letter as unopened.
    call.player.Set("returning", ValueMap{{"gift", Json::Write(gift)}, {"progress", ValueMap()}, {"claimed", ValueList()}});
}

void EndReturning(Call& call)
{
    if (!IsUnderWay(call)) MailUnclaimed(call);
}

void TellLoginOfReturning(Call& call, const Value& login)
{
    const Value state = StateOf(call);
    if (!state) return;
    const bool hasLetter = !state.Contains("segment");
    login.Set("IsLapsedUser", hasLetter);
    login.Set("IsInReactivationProgress", IsUnderWay(call));
    if (hasLetter) login.Set("R55ReactivationReward", state["gift"]);
}

std::string OfferForReturning(const Call& call)
{
    const Value state = StateOf(call);
    return state && (!state.Contains("segment") || IsUnderWay(call)) ? kOfferForReturning : "Default";
}

bool IsPresentWaiting(const Call& call)
{
    const Value* waits = call.player.Find("present");
    return waits && waits->Bool();
}

// The game leads to the furthest match of its chapter, and each of them counts.
static bool IsInChapterOf(const Call& call, const Deed& deed, const std::string& quest)
{
    const Value named = call.content.Row("Quest", quest);
    return std::ranges::any_of(deed.targets, [&](const std::string& target) {
        constexpr std::string_view kQuest = "quest:";
        const Value row = target.starts_with(kQuest) ? call.content.Row("Quest", target.substr(kQuest.size())) : Value();
        return row && named && row["A0"] == named["A0"];
    });
}

// Only what is open counts.
void CountForReturning(Call& call, const Deed& deed)
{
    if (!IsUnderWay(call)) return;
    const Value state = StateOf(call);
    const ValueList& tasks = SegmentOf(call, state)["A2"].List();
    // Task i opens i days after the start, so the third waits 172800 seconds. Opening times grow
    // with i, which lets the loop end at the first closed task.
    for (int i = 0; i < tasks.Count() && OpensAt(state, i) <= NowSeconds(); ++i) {
        const Value& task = tasks[size_t(i)];
        const int64_t wanted = AmountIn(task, "B2");
        const std::string id = task["B0"].Text();
        if (deed.what != DeedOf(task) || AmountIn(state["progress"], id) >= wanted) continue;
        if (AmountIn(task, "B1") == kPresetBattle && !IsInChapterOf(call, deed, task["B3"].Text())) continue;
        // Capped at what is wanted: with 4 done, 3 more and 5 wanted, this gives 5, and later
        // deeds skip the task.
        const int64_t done = std::min(AmountIn(state["progress"], id) + deed.times, wanted);
        state["progress"].Set(id, done);
        call.Send(Message::UPDATE_RC_PROGRESS, id, wanted, done);
    }
}

// The variable is there for its initialiser, which enters the table during the program's start-up.
static const bool s_added = AddAnswers(kAnswers);
