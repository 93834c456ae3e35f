/*
 * Runs the quests of a faction: group quests for each half of the week and solo quests for each
 * day. Progress of the mates is not stored but reckoned from the time and their numbers, while the
 * player's deeds, claims and nudges are kept in his record. Requests and deeds go through Kept
 * first, which closes a past day or period, mails what was left unclaimed and begins anew.
 * GroupQuests or Describe then works out the present state from that record, and the claims write
 * back into it. CountForFaction brings in the player's deeds, and the two habits at the end let
 * the mates be heard.
 */
#include "localserver/FactionQuests.h"

#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/BossScouts.h"
#include "localserver/Deeds.h"
#include "localserver/Mailbag.h"
#include "localserver/Outings.h"
#include "localserver/people/Club.h"
#include "localserver/people/Life.h"
#include "localserver/Prizes.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>

// What a faction does together from Monday to Thursday and from Friday to Sunday, and what the player does for it each day. What the
// mates do follows from their numbers; the player's record keeps his own deeds and claims, under "faction_quests".
namespace {

constexpr int64_t kHour = 3600;
constexpr const char* kCredit = "R47_FactionCurrency";
constexpr int64_t kExperienceOfSolo = 30, kExperienceOfGroup = 100; // for the faction

// These keep the draws for different purposes apart when their other inputs are the same. Other
// numbers here would change the progress reckoned for periods already running.
enum About : uint64_t { OfQuests = 701, OfDiligence, OfNews, OfNudge, OfNudged };

// ---- Days and periods

struct Period {
    // In seconds. The end belongs to the next period, which is why Kept asks for end - 1 when it
    // means the last moment of an old one.
    int64_t begin, end;
};
Period PeriodAt(int64_t now)
{
    constexpr int64_t kMonday = 4, kFriday = 4; // 1970 began on a Thursday: its first Monday was day 4
    // Whole weeks are counted from day 4. Day 10, a Sunday, gives (10 - 4) / 7 * 7 + 4 = 4 as its
    // Monday and day 8 as its Friday, so its period runs from day 8 up to day 11.
    const int64_t monday = ((now / kSecondsPerDay - kMonday) / 7 * 7 + kMonday) * kSecondsPerDay,
                  friday = monday + kFriday * kSecondsPerDay;
    return now < friday ? Period{monday, friday} : Period{friday, monday + 7 * kSecondsPerDay};
}

// Lists of the tables have an entry for each tier of factions.
size_t TierOf(const Value& kept, int tiers) { return size_t(std::clamp<int64_t>(AmountIn(kept, "tier"), 0, std::max(tiers - 1, 0))); }
// A tier beyond the end of a list takes the last entry: tier 5 reads index 2 in a list of three.
int64_t AtTier(const Value& kept, const Value& amounts) { return amounts[TierOf(kept, amounts.Count())].To<int64_t>(); }

// ---- What the faction does together

struct GroupQuest {
    std::string id;
    // Points are what the quest adds to the faction's sum once it is claimed. Describe caps the
    // progress at the target, so a finished quest shows exactly its target.
    int64_t target = 1, progress = 0, points = 0;
    bool isClaimed = false;
    // A map from a person's id to what he has done. These amounts are not capped, so together they
    // may exceed the progress.
    Value contributors;
    bool IsDone() const { return progress >= target; }
};

// The mates bring about as much as is asked for: some quests need the player, others do not.
Race RaceOf(const Value& row, int64_t target, const Club& club, int64_t now)
{
    constexpr double kLeast = 0.5, kMore = 0.8, kUsualShare = 0.66; // of a good day, on average
    const Period period = PeriodAt(now);
    const double days = double(period.end - period.begin) / kSecondsPerDay, mates = double(std::max<size_t>(club.Members().size(), 1));
    // The seed rests on the quest and on the beginning of the period, not on the moment of asking.
    // So the mates' work can be reckoned again at any time of the period and follows the same
    // course.
    const uint64_t seed = Fate(row["ID"].Text(), OfQuests, uint64_t(period.begin));
    const double share = kLeast + kMore * Luck(seed, OfDiligence, uint64_t(club.Base().number));
    // The whole share is spread over the days and mates at the usual pace. A target of 400 with a
    // share of 0.9, 4 days and 10 mates gives 360 / (4 * 10 * 0.66), about 13.6 for a good day. At
    // least one mate is assumed above, so nothing is divided by zero.
    return {.seed = seed, .begin = period.begin, .end = period.end, .goodDay = double(target) * share / (days * mates * kUsualShare)};
}

// Who has been nudged works half a day more, on something.
int64_t NudgedWork(const Value& kept, int person, const Race& race, int place, int quests, int64_t now)
{
    // In seconds: a nudge has no effect during its first two minutes.
    constexpr int64_t kUntilHeComes = 120;
    int64_t more = 0;
    // Each entry holds the person's number and the time of the nudge, as SendNudge writes them.
    // The draw from both picks a single quest, so one nudge is not counted for several. With a
    // good day of 13.6 it adds 1 + 6 = 7 there.
    for (const Value& nudge : kept["nudged"].List())
        if (nudge[0].To<int>() == person && nudge[1].To<int64_t>() + kUntilHeComes < now &&
            int(Fate(uint64_t(person), OfNudged, nudge[1].To<uint64_t>()) % uint64_t(quests)) == place)
            more += 1 + int64_t(race.goodDay / 2);
    return more;
}

// Puts together one quest as of the given time: the work of the mates, the player's own and the
// highest progress seen so far. It also writes to the record, which keeps that highest progress
// and the claims made by mates, so even a mere look can change it.
GroupQuest Describe(const Call& call, const Club& club, const Value& kept, int place, int64_t now = NowSeconds())
{
    constexpr int64_t kLongestWait = 6 * kHour; // then a mate claims what mates have finished alone
    const ValueList& rows = call.content.Table("FactionGroupQuests").List();
    const Value& row = rows[size_t(place)];
    GroupQuest quest{.id = row["ID"].Text(),
        .target = AtTier(kept, row["TargetValuesByTiers"]),
        .points = AtTier(kept, row["GroupPointsByTiers"]),
        .contributors = ValueMap()};
    const Race race = RaceOf(row, quest.target, club, now);
    int64_t before = 0;
    for (const Person& mate : club.Members()) {
        // The nudged work is added here but left out of the sum below. Nudges can thus finish a
        // quest, but do not hasten a mate's claim of it.
        const int64_t done = PointsOf(mate.number, race, now) + NudgedWork(kept, mate.number, race, place, rows.Count(), now);
        before += PointsOf(mate.number, race, now - kLongestWait);
        quest.contributors.Set(mate.Id(), done);
        quest.progress += done;
    }
    const int64_t own = AmountIn(kept["done"], quest.id);
    quest.contributors.Set(call.player["id"].Text(), own);
    // What is done stays done, whoever comes or goes.
    if (!kept.Contains("most")) kept.Set("most", ValueMap());
    // The mates' sum falls when one of them leaves, so the highest progress is kept. With 70 from
    // mates, 20 of his own and 95 kept, the quest shows 95; with 90 and 20 it shows the target of
    // 100 and keeps that.
    const int64_t most = AmountIn(kept["most"], quest.id);
    quest.progress = std::min(std::max(quest.progress + own, most), quest.target);
    if (quest.progress > most) kept["most"].Set(quest.id, quest.progress);
    ValueList& claimed = kept["claimed"].List();
    // If the mates alone had reached the target six hours ago, one of them has claimed it by now.
    // The player's own work does not count for this, so a quest that needed him waits for his
    // claim.
    if (before >= quest.target && !claimed.Contains(Value(quest.id))) claimed.push_back(quest.id);
    quest.isClaimed = claimed.Contains(Value(quest.id));
    return quest;
}

// The position in the result is the row in the table, as Describe and NudgedWork expect it. Each
// result is a snapshot: whoever changes the record afterwards must ask again.
std::vector<GroupQuest> GroupQuests(const Call& call, const Club& club, const Value& kept, int64_t now = NowSeconds())
{
    std::vector<GroupQuest> quests;
    const int count = call.content.Table("FactionGroupQuests").Count();
    for (int place = 0; place < count; ++place) quests.push_back(Describe(call, club, kept, place, now));
    return quests;
}
int64_t PointsOfAll(const std::vector<GroupQuest>& quests)
{
    int64_t points = 0;
    // A finished quest gives nothing before it is claimed, by the player or by a mate.
    // MailPresents is more generous and counts finished ones too.
    for (const GroupQuest& quest : quests) points += quest.isClaimed ? quest.points : 0;
    return points;
}

ValueList PresentOf(const Value& kept, const Value& row)
{
    // Tiers are parted by semicolons, the rewards of a tier by commas.
    const List<std::string> tiers = Split(row["RewardsByTiers"].Text(), ';');
    ValueList rewards;
    for (const std::string& text : Split(tiers[TierOf(kept, tiers.Count())], ',')) {
        const Portion reward(text);
        // The fraction is cut off: 10 with a benefit of 0.25 becomes 12.
        const auto amount = int64_t(double(reward.amount) * (1 + (kept.Contains("more") ? kept["more"].To<double>() : 0)));
        rewards.push_back(reward.item + ":" + std::to_string(amount));
    }
    return rewards;
}

// The last argument is what this one step has added, not the player's total: CountForFaction
// passes the times of the deed, and TellOfWork passes 0 because a mate did the work.
void TellProgress(Call& call, const GroupQuest& quest, int64_t own)
{
    call.Send(Message::UPDATE_GROUP_FACTION_QUEST_PROGRESS,
        ValueMap{{"quest_id", quest.id}, {"current_progress", quest.progress}, {"progress_max", quest.target}, {"user_contribution", own}});
}
// Once for each.
void TellIfDone(Call& call, const Value& kept, const GroupQuest& quest)
{
    // "told" is emptied with each new period or faction. A quest that has been claimed already
    // needs no word that it is finished.
    if (!quest.IsDone() || quest.isClaimed || kept["told"].List().Contains(Value(quest.id))) return;
    kept["told"].List().push_back(quest.id);
    call.Send(Message::GROUP_QUEST_COMPLETED, nullptr, quest.id);
}

// ---- What the player does for it each day

int64_t SoloTarget(const Value& row) { return std::max<int64_t>(AmountIn(row, "FCTargetValue"), 1); }

Value SoloState(const Value& kept, const Value& row)
{
    const std::string id = row["ID"].Text();
    // The stored count may run past the target, since a deed is added with all its times. It is
    // capped here, and AddQuestNews relies on that when it compares progress and maximum for
    // equality.
    return ValueMap{{"claimed", kept["solo_claimed"].List().Contains(Value(id))},
        {"current_progress", std::min(AmountIn(kept["solo"], id), SoloTarget(row))}, {"progress_max", SoloTarget(row)}};
}
bool IsGrandRewardOpen(const Call& call, const Value& kept)
{
    // Comparing counts is enough because a quest enters "solo_claimed" once: ClaimSoloQuest and
    // MailStars both check for it first.
    return !kept["is_grand_claimed"].Bool() && kept["solo_claimed"].Count() >= call.content.Table("FactionSoloQuests").Count();
}

// ---- What was earned and not claimed in time comes by mail

void MailStars(Call& call, const Value& kept)
{
    const ValueList& quests = call.content.Table("FactionSoloQuests").List();
    ValueList rewards;
    // Starts with what was claimed and grows with what is mailed. If two of three quests were
    // claimed and the third is finished, the sum is three, and the grand reward goes into the same
    // mail.
    size_t done = kept["solo_claimed"].List().size();
    for (const Value& row : quests) {
        if (SoloState(kept, row)["claimed"].Bool() || AmountIn(kept["solo"], row["ID"].Text()) < SoloTarget(row)) continue;
        rewards.push_back(std::string(kCredit) + ":" + std::to_string(AmountIn(row, "FCRewardValue")));
        // Marked as claimed along with the mailing, so another call on the same day sends nothing
        // twice.
        kept["solo_claimed"].List().push_back(row["ID"]);
        ++done;
    }
    if (done >= quests.size() && !kept["is_grand_claimed"].Bool()) {
        rewards.push_back(call.content.Row("MiscParams", "FactionSoloQuestReward")["Value"]);
        kept.Set("is_grand_claimed", true);
    }
    MailLeftBehind(call, "FACTION_JOBS", rewards);
}

// What was done by then counts, also if nobody has claimed its points.
void MailPresents(Call& call, const Club& club, const Value& kept, int64_t until)
{
    int64_t points = 0;
    // The quests are reckoned as of the given time. For a past period it must lie within that
    // period, or the mates' work would be taken from the wrong race.
    for (const GroupQuest& quest : GroupQuests(call, club, kept, until)) points += quest.IsDone() || quest.isClaimed ? quest.points : 0;
    ValueList rewards;
    for (const Value& row : call.content.Table("FactionGroupQuestMilestones").List()) {
        // Presents already taken are skipped and those mailed are marked, so ClaimPresent does not
        // pay them again.
        if (kept["presents"].List().Contains(row["ID"]) || points < AtTier(kept, row["GroupPointsRequireByTiers"])) continue;
        rewards.AddAll(PresentOf(kept, row));
        kept["presents"].List().push_back(row["ID"]);
    }
    MailLeftBehind(call, "FACTION_PRESENTS", rewards);
}

// The player's record. Who comes from another faction begins anew, but gets no present twice.
Value Kept(Call& call, const Club& club)
{
    if (!call.player.Contains("faction_quests")) call.player.Set("faction_quests", ValueMap());
    const Value kept = call.player["faction_quests"];
    if (AmountIn(kept, "day") != Today()) {
        // Has to come before the lists are emptied, since it reads yesterday's progress and claims
        // from them. A new record has no day yet and nothing to mail.
        if (kept.Contains("day")) MailStars(call, kept);
        kept.Set("day", Today());
        kept.Set("solo", ValueMap());
        kept.Set("solo_claimed", ValueList());
        kept.Set("is_grand_claimed", false);
    }
    const int64_t begin = PeriodAt(NowSeconds()).begin;
    const bool isNewPeriod = AmountIn(kept, "period") != begin, isOfClub = kept.Contains("club") && kept["club"].Text() == club.Id();
    // Runs while the old tier, deeds and claims are still in place, and reckons as of the last
    // second of the old period. If the faction in the record is not the present one, nothing is
    // mailed here, because the mates of the old one can no longer be asked.
    if (isNewPeriod && isOfClub) MailPresents(call, club, kept, PeriodAt(AmountIn(kept, "period")).end - 1);
    // Emptied for a new period but not for a change of faction within one. This is what keeps a
    // present from being given twice.
    if (isNewPeriod) kept.Set("presents", ValueList());
    if (isNewPeriod || !isOfClub) {
        kept.Set("period", begin);
        kept.Set("club", club.Id());
        kept.Set("tier", std::max<int64_t>(AmountIn(FactionTierOf(call), "ID") - 1, 0)); // a level that is gained changes the next ones
        // Deeds, claims and nudges belong to one faction and one period. The solo quests are not
        // touched: they follow the day, whichever faction the player is in.
        for (const char* key : {"claimed", "told", "nudged"}) kept.Set(key, ValueList());
        for (const char* key : {"done", "most"}) kept.Set(key, ValueMap());
    }
    kept.Set("more", BossBenefit(call, "FactionQuestMoreReward")); // of presents: what comes by mail later is reckoned as of today
    return kept;
}

// ---- Requests

void SendQuests(Call& call)
{
    const Club club(call.player);
    if (!club) return call.Refuse(Message::GET_FACTION_QUESTS_RESPONSE, Refusal::SYNDICATENOTFOUND);
    const Value kept = Kept(call, club), solo = ValueMap();
    const std::vector<GroupQuest> quests = GroupQuests(call, club, kept);
    ValueList side, presents;
    int64_t all = 0;
    for (const GroupQuest& quest : quests) {
        // The sum of all points is the end of the main bar. Its progress counts claimed quests
        // alone, so it can stand still while quests are being finished.
        all += quest.points;
        side.push_back(ValueMap{{"quest_id", quest.id}, {"max_progress", quest.target}, {"current_progress", quest.progress},
            {"claimed", quest.isClaimed}, {"reward_value", quest.points}, {"contributors", quest.contributors}});
    }
    for (const Value& row : call.content.Table("FactionSoloQuests").List()) solo.Set(row["ID"].Text(), SoloState(kept, row));
    call.Send(Message::GET_FACTION_QUESTS_RESPONSE,
        ValueMap{{"quest_enable", true}, {"faction_tier_index", AmountIn(kept, "tier")},
            {"group_quest_data", ValueMap{{"reset_at", PeriodAt(NowSeconds()).end * 1000},
                                     {"main_quest", ValueMap{{"max_progress", all}, {"current_progress", PointsOfAll(quests)},
                                                        {"claimed_milestone", kept["presents"]}}}}},
            {"side_quest_data", side},
            {"solo_quest_data", ValueMap{{"reset_at", (Today() + 1) * kSecondsPerDay * 1000},
                                    {"solo_quest_finish_claimed", kept["is_grand_claimed"]}, {"quest_list", solo}}}});
}

// Whoever asks again has missed the reply: it comes once more, and pays nothing.
void ClaimSoloQuest(Call& call)
{
    const Club club(call.player);
    const Value row = call.content.Row("FactionSoloQuests", call.Text("quest_id"));
    if (!club || !row) return call.Refuse(Message::CLAIM_SOLO_FACTION_QUEST, Refusal::NOTFOUND);
    const Value kept = Kept(call, club);
    if (AmountIn(kept["solo"], row["ID"].Text()) < SoloTarget(row))
        return call.Refuse(Message::CLAIM_SOLO_FACTION_QUEST, Refusal::NOTREADY);
    // Read before the quest is marked. The reply below is the same for the first claim and a
    // repeated one, but credits, the deed and the faction's experience come with the first.
    const bool isPaid = SoloState(kept, row)["claimed"].Bool();
    if (!isPaid) kept["solo_claimed"].List().push_back(row["ID"]);
    call.Give(kCredit, isPaid ? 0 : AmountIn(row, "FCRewardValue"));
    call.Send(Message::CLAIM_SOLO_FACTION_QUEST, ValueMap{{row["ID"].Text(), SoloState(kept, row)}});
    if (isPaid) return;
    Did(call, {"soloStar"});
    GainFactionExperience(call, kExperienceOfSolo);
}

void ClaimGrandReward(Call& call)
{
    const Club club(call.player);
    if (!club) return call.Refuse(Message::CLAIM_SOLO_QUEST_ALL_REWARD, Refusal::NOTFOUND);
    const Value kept = Kept(call, club);
    const Portion reward(call.content.Row("MiscParams", "FactionSoloQuestReward")["Value"].Text());
    const bool isPaid = kept["is_grand_claimed"].Bool();
    // A reward already paid passes this check, so a repeated request gets its reply once more and
    // no second prize.
    if (!isPaid && !IsGrandRewardOpen(call, kept)) return call.Refuse(Message::CLAIM_SOLO_QUEST_ALL_REWARD, Refusal::NOTREADY);
    if (!isPaid) GivePrize(call, reward);
    kept.Set("is_grand_claimed", true);
    call.Send(Message::CLAIM_SOLO_QUEST_ALL_REWARD);
}

void ClaimPoints(Call& call)
{
    const Club club(call.player);
    if (!club) return call.Refuse(Message::CLAIM_GROUP_FACTION_QUEST, Refusal::NOTFOUND);
    const Value kept = Kept(call, club);
    const std::vector<GroupQuest> quests = GroupQuests(call, club, kept);
    const auto quest = std::ranges::find(quests, call.Text("quest_id"), &GroupQuest::id);
    if (quest == quests.end()) return call.Refuse(Message::CLAIM_GROUP_FACTION_QUEST, Refusal::NOTFOUND);
    if (!quest->IsDone()) return call.Refuse(Message::CLAIM_GROUP_FACTION_QUEST, Refusal::NOTREADY);
    call.Send(Message::CLAIM_GROUP_FACTION_QUEST);
    // Also true when a mate has claimed the quest in the meantime. The player then gets the same
    // reply, but the faction gains no experience from his request.
    if (quest->isClaimed) return;
    // The claim pays no prize by itself. It lets PointsOfAll count the quest, which opens the
    // presents of ClaimPresent.
    kept["claimed"].List().push_back(quest->id);
    GainFactionExperience(call, kExperienceOfGroup);
}

void ClaimPresent(Call& call)
{
    const Club club(call.player);
    const Value row = call.content.Row("FactionGroupQuestMilestones", call.Text("milestone_id"));
    if (!club || !row) return call.Refuse(Message::CLAIM_GROUP_QUEST_MILESTONE_REWARD, Refusal::NOTFOUND);
    const Value kept = Kept(call, club);
    // Asking for all quests also records claims that mates have made by now, so their points count
    // here at once.
    if (PointsOfAll(GroupQuests(call, club, kept)) < AtTier(kept, row["GroupPointsRequireByTiers"]))
        return call.Refuse(Message::CLAIM_GROUP_QUEST_MILESTONE_REWARD, Refusal::NOTREADY);
    if (!kept["presents"].List().Contains(row["ID"])) {
        // Marked before the prizes are given. A present already marked, by a claim or by mail,
        // leads to the same reply without prizes.
        kept["presents"].List().push_back(row["ID"]);
        for (const Value& reward : PresentOf(kept, row)) GivePrize(call, Portion(reward.Text()));
    }
    call.Send(Message::CLAIM_GROUP_QUEST_MILESTONE_REWARD);
}

// ---- Nudges

struct NudgeKind {
    // Serves as the type in the request, as the key in the record and as the field in the reply,
    // so all three change together.
    const char* name;
    int64_t pause;
};
constexpr NudgeKind kNudgeKinds[] = {
    {"nudge_cd", 4 * kHour}, {"mass_nudge_cd", 12 * kHour}, {"ft_nudge_cd", 2 * kHour}, {"rbe_nudge_cd", 2 * kHour}};

// Lies beside "faction_quests" and not in it, so a new period or another faction does not shorten
// the rest of a member.
Value Resting(const Call& call) // {member: {kind: until}}
{
    if (!call.player.Contains("nudges")) call.player.Set("nudges", ValueMap());
    return call.player["nudges"];
}
int64_t RestsUntil(const Value& resting, const std::string& id, const char* kind)
{
    const Value* member = resting.Find(id);
    // Zero stands for a member who has not been nudged in this way.
    return member ? AmountIn(*member, kind) : 0;
}

bool MayNudge(const Call& call, const Club& club)
{
    for (const Value& role : call.content.Table("FactionPermission").List())
        if (role["RoleID"].Text() == club.OwnRole()) return role.Contains("EnableNudge") && role["EnableNudge"].Bool();
    // A role without a row in the table may not nudge.
    return false;
}

void SendNudge(Call& call)
{
    const Club club(call.player);
    const auto kind = std::ranges::find(kNudgeKinds, call.Text("type"), &NudgeKind::name);
    const ValueList receivers = call.Json("receiver_ids").List();
    // The order matters: the members are asked about after it is clear that there is a faction.
    // One receiver from outside refuses the whole request.
    const bool isValid = club && kind != std::end(kNudgeKinds) && !receivers.empty() &&
                         std::ranges::all_of(receivers, [&](const Value& id) { return club.Has(Person::Find(id.Text()).number); });
    if (!isValid) return call.Refuse(Message::SEND_NUDGE, Refusal::INVALID_RECEIVERS);
    if (!MayNudge(call, club)) return call.Refuse(Message::SEND_NUDGE, Refusal::NO_PERMISSION_TO_SEND_NUDGE);

    const Value resting = Resting(call), kept = Kept(call, club);
    ValueList tired, nudged;
    for (const Value& id : receivers) {
        const int64_t end = RestsUntil(resting, id.Text(), kind->name);
        // The last second still belongs to the rest: a "nudge_cd" sent at 1000 lasts until 15400,
        // and the next can go out at 15401.
        if (end >= NowSeconds()) tired.push_back(ValueMap{{"user_id", id}, {kind->name, end}});
    }
    // Everybody is checked before anything is written. If one of them still rests, nobody is
    // nudged, and the reply names those who rest and until when.
    if (!tired.empty()) return call.Refuse(Message::SEND_NUDGE, Refusal::NUDGE_IS_ON_COOLDOWN, tired);
    for (const Value& id : receivers) {
        const int64_t end = NowSeconds() + kind->pause;
        if (!resting.Contains(id.Text())) resting.Set(id.Text(), ValueMap());
        resting[id.Text()].Set(kind->name, end);
        nudged.push_back(ValueMap{{"user_id", id}, {kind->name, end}});
        // This entry is what NudgedWork turns into progress. It goes with the period, while the
        // rest written above remains.
        kept["nudged"].List().push_back(ValueList{Person::Find(id.Text()).number, NowSeconds()});
    }
    call.Send(Message::SEND_NUDGE, nudged);
}

// ---- What the mates do

Habit Working(const Call& call)
{
    const Club club(call.player);
    return {.seed = OfNews, .crowd = club ? club.People() : Crowd{0, 0}, .every = 10 * 60};
}
void TellOfWork(Call& call, const Act& act)
{
    constexpr int64_t kNews = 5 * 60; // whoever comes back later asks for all of it
    // Acts further than five minutes from now, to either side, are passed over without a message.
    if (std::abs(act.time - NowSeconds()) > kNews) return;
    const Club club(call.player);
    if (!club) return;
    const Value kept = Kept(call, club);
    const std::vector<GroupQuest> quests = GroupQuests(call, club, kept);
    // The act itself adds no work, as progress follows from the time. It picks by its luck which
    // quest is reported, while the check for finished ones goes through all of them.
    TellProgress(call, quests[act.luck % quests.size()], 0);
    for (const GroupQuest& quest : quests) TellIfDone(call, kept, quest);
}

// Somebody calls the player when he has left his own quests alone, once a day at most.
Habit Nudging(const Call& call)
{
    const Club club(call.player);
    return {.seed = OfNudge, .crowd = club ? club.People() : Crowd{0, 0}, .every = 2 * kSecondsPerDay};
}
void NudgePlayer(Call& call, const Act& act)
{
    const Club club(call.player);
    // Kept has to be asked first, so that yesterday's claims are gone. One solo quest claimed
    // today is enough to be left in peace.
    if (!club.Has(act.who) || !Kept(call, club)["solo_claimed"].List().empty()) return;
    const Person mate(act.who);
    SendMail(call, "Inbox",
        ValueMap{{"src_id", mate.Id()}, {"src_name", mate.Name()}, {"subject", "!!FACTION_NUDGED"}, {"body", "!!FACTION_NUDGED_WORDS"},
            {"toast", "!!LOC_NUDGE_TOAST_MESSAGE"}, {"custom_data", ValueMap{{"notify_id", "FactionNudge"}}}});
}

const Doing kDoings[] = {{Working, TellOfWork, Doing::Pace::OnTheWay}, {Nudging, NudgePlayer, Doing::Pace::OnTheWay}};

// Ties each request to its function. The last one has a fixed reply instead.
const Answer kAnswers[] = {
    {"POST ic_syndicate/get_faction_quests/", SendQuests},
    {"POST ic_syndicate/claim_solo_quest_reward/", ClaimSoloQuest},
    {"POST ic_syndicate/claim_solo_quest_reward_all/", ClaimGrandReward},
    {"POST ic_syndicate/claim_group_points/", ClaimPoints},
    {"POST ic_syndicate/claim_milestone_reward/", ClaimPresent},
    {"POST ic_syndicate/send_nudge/", SendNudge},
    {"POST ic_syndicate/send_mail/", "[267, 0]"},
};

} // namespace

// Setting this value is what registers the table, during static initialization; the value itself
// is not read here.
static const bool s_added = AddAnswers(kAnswers);
// A const at namespace scope is visible in its own source file alone unless it is declared extern.
extern const Doings kFactionQuestDoings = kDoings;

// ---- For other features

void EndFactionQuests(Call& call)
{
    // Kept is called for what it does on the way: closing a past day or period and mailing what is
    // due. Without a record there is nothing to close, and none is created.
    if (const Club club(call.player); club && call.player.Contains("faction_quests")) Kept(call, club);
}

void CountForFaction(Call& call, const Deed& deed)
{
    const Club club(call.player);
    if (!club) return;
    const Value kept = Kept(call, club), moved = ValueMap();
    for (const Value& row : call.content.Table("FactionSoloQuests").List()) {
        // A finished quest takes no more deeds. With a target of 5 and 4 done, a deed of three
        // times stores 7 and shows 5, and the next one is passed over.
        if (!deed.Fits(row) || AmountIn(kept["solo"], row["ID"].Text()) >= SoloTarget(row)) continue;
        AddTo(kept["solo"], row["ID"].Text(), deed.times);
        moved.Set(row["ID"].Text(), SoloState(kept, row));
    }
    if (moved.Count() > 0) call.Send(Message::FACTION_SOLO_QUEST_UPDATE, moved);

    const ValueList& rows = call.content.Table("FactionGroupQuests").List();
    for (int place = 0; place < rows.Count(); ++place) {
        // Work of the mates counts for this check, so once they have finished a quest the player's
        // deeds no longer add to it.
        if (!deed.Fits(rows[size_t(place)]) || Describe(call, club, kept, place).IsDone()) continue;
        AddTo(kept["done"], rows[size_t(place)]["ID"].Text(), deed.times);
        // Described again because the first result does not include the deed just added.
        const GroupQuest quest = Describe(call, club, kept, place);
        TellProgress(call, quest, deed.times);
        TellIfDone(call, kept, quest);
    }
}

void CountFactionCredit(Call& call)
{
    const int64_t change = call.ChangeOf(kCredit);
    // The direction is told by the name of the deed, so the amount is passed without its sign.
    Did(call, {change > 0 ? "earnCredit" : "spendCredit", {}, std::abs(change)});
}

void AddQuestNews(Call& call, Value& badges)
{
    const Club club(call.player);
    if (!club) return;
    // Even asking for badges can close a past day and send mail, because it goes through Kept.
    const Value kept = Kept(call, club);
    badges.Set("group_quest_reset_at", PeriodAt(NowSeconds()).end);
    badges.Set("solo_quest_reset_at", (Today() + 1) * kSecondsPerDay * 1000);
    badges.Set("has_unclaimed_group_quest",
        std::ranges::any_of(GroupQuests(call, club, kept), [](const GroupQuest& quest) { return quest.IsDone() && !quest.isClaimed; }));
    badges.Set("has_unclaimed_solo_quest", std::ranges::any_of(call.content.Table("FactionSoloQuests").List(), [&](const Value& row) {
        const Value state = SoloState(kept, row);
        return !state["claimed"].Bool() && state["current_progress"] == state["progress_max"];
    }));
    badges.Set("has_unclaimed_solo_quest_grand_reward", IsGrandRewardOpen(call, kept));
}

// Mails what is earned up to this moment, without waiting for the end of the day or period. Call
// it while the player still belongs to the faction in his record: for another one Kept would begin
// anew and drop the unclaimed deeds. All that is mailed is marked, so later claims do not pay it
// again.
void MailFactionQuests(Call& call)
{
    const Club club(call.player);
    const Value kept = Kept(call, club);
    MailStars(call, kept);
    MailPresents(call, club, kept, NowSeconds());
}

void AddNudges(const Call& call, const Value& member)
{
    for (const NudgeKind& kind : kNudgeKinds)
        if (const int64_t end = RestsUntil(Resting(call), member["id"].Text(), kind.name)) member.Set(kind.name, end);
}
