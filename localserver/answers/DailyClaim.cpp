/*
 * Collects what a day gives for free, in two steps that share the player's "daily_claim" record.
 * ClaimDay gathers the rewards his league has opened, counts the day for the streak, raises the
 * amounts when the streak is full, and stores the result without paying it. HandOverDay pays what
 * is stored under "waiting" and empties it. ShowDay and IsDayWaiting read the same record, and
 * Settled begins the day's list anew when the day has changed.
 */
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/League.h"
#include "localserver/people/Race.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"
#include "localserver/Showdowns.h"

// What a day gives for nothing. It is settled when the player asks for it, and handed over when he has seen it.
namespace {

constexpr const char* kFreeBag = "FreeBagLeagueToken:1";

Value Parameter(const Call& call, const char* table, const char* name)
{
    for (const Value& row : call.content.Table(table).List())
        if (row["Parameter"].Text() == name) return row["Value"];
    return {};
}
bool IsFromLeague(Call& call, const char* parameter)
{
    // A feature is open from the league named in the table upwards: with 4 there, leagues 4 and 5
    // have it and league 3 does not.
    return AmountIn(LeagueToday(call), "id") >= Parameter(call, "LeagueConfig", parameter).To<int64_t>();
}

// The free bag to open later, if that has not been done yet, and what comes with it.
ValueList TakeFreeBag(Call& call)
{
    if (DayOf(AmountIn(call.player, "daily_bag_time")) == Today()) return {};
    // This time closes the bag until tomorrow. ClaimDay also compares it before and after, to
    // learn whether a bag was taken.
    call.player.Set("daily_bag_time", NowSeconds());
    ValueList rewards{kFreeBag};
    rewards.AddAll(PresentsWithFreeBag(call));
    return rewards;
}

ValueList TakeOpenRewards(Call& call)
{
    ValueList rewards;
    if (IsFromLeague(call, "DailyMissionMilestoneBags")) rewards.AddAll(TakeDailyMilestones(call));
    // The milestones have to be taken first: the laurels among them are summed here and passed on
    // to TakeTrackSteps.
    int64_t points = 0;
    for (const Value& text : rewards)
        if (const Portion reward(text.Text()); reward.item == "LaurelPoint") points += reward.amount;
    if (IsFromLeague(call, "DailyMissionLeagueLootCoin")) rewards.AddAll(TakeTrackSteps(call, points));
    if (IsFromLeague(call, "DailyFreeBag")) rewards.AddAll(TakeFreeBag(call));
    if (IsFromLeague(call, "DailyShowdownCoin"))
        if (const int64_t coins = TakeShowdownCoins(call)) rewards.push_back("VSC:" + std::to_string(coins));
    rewards.AddAll(TakeScheduledRewards(call));
    return rewards;
}

// ---- The streak: day after day. A full one multiplies some rewards, each day by other luck.

constexpr int64_t kFullStreak = 7;

// Drawn from the number of the day alone, so every call on one day agrees: 5 when the draw divides
// by six, else 2.
int64_t LuckOfToday() { return Fate("DailyClaim", uint64_t(Today())) % 6 == 0 ? 5 : 2; }

// What was settled today, and what of it waits to be handed over.
Value Settled(Call& call)
{
    if (!call.player.Contains("daily_claim"))
        call.player.Set("daily_claim", ValueMap{{"day", 0}, {"rewards", ValueList()}, {"waiting", ValueList()}});
    const Value claim = call.player["daily_claim"];
    if (AmountIn(claim, "day") != Today()) {
        claim.Set("day", Today());
        // "waiting" is left as it is, so what was settled on an earlier day can still be handed
        // over.
        claim.Set("rewards", ValueList());
    }
    return claim;
}

} // namespace

ValueList PresentsWithFreeBag(Call& call)
{
    const Value row = LeagueRowOf(call, LeagueToday(call)["id"]);
    ValueList presents = row["FreeBagRewards"].List();
    // TakeFreeBag puts the bag itself in front of these presents, so it is dropped here and not
    // listed twice.
    presents.RemoveIf([](const Value& present) { return present == Value(kFreeBag); });
    const int day = int(DateTime::FromUnix(NowSeconds()).DayOfWeek());
    const List<std::string> posters = Split(Parameter(call, "MiscParams", "FreeBagTPs").Text(), ',');
    // Day 1 takes the first poster, day 2 the second. Day 0 and days beyond the end of the list
    // bring none.
    if (day > 0 && day <= posters.Count()) presents.push_back(posters[size_t(day) - 1] + ":" + row["FreeBagTPAmount"].To<std::string>());
    return presents;
}

Bonus CountDay(Call& call)
{
    // Read before it is overwritten below. A claim yesterday lengthens the streak, a longer gap
    // sets it back to 1, and another claim today leaves it alone.
    const int64_t last = DayOf(AmountIn(call.player, "last_daily_claim"));
    if (last + 1 == Today()) AddTo(call.player, "streak_days", 1);
    else if (last != Today()) call.player.Set("streak_days", 1);
    call.player.Set("last_daily_claim", NowSeconds());
    // The streak is not set back at seven: day 8 and later ones are full as well, until a day is
    // missed.
    const bool isFull = AmountIn(call.player, "streak_days") >= kFullStreak;
    call.player.Set("daily_luck", isFull ? LuckOfToday() : 0);
    if (!isFull) return {};
    const Value row = LeagueRowOf(call, LeagueToday(call)["id"]);
    return {row["DailyStreakBonus"].List(), LuckOfToday() + AmountIn(row, "DailyStreakMultiplier")};
}

void ClaimDay(Call& call)
{
    const Value claim = Settled(call);
    // Noted before TakeOpenRewards changes them. The comparison at the end then tells which deeds
    // this claim has brought about.
    const int64_t lastBag = AmountIn(call.player, "daily_bag_time");
    const int milestones = LeagueToday(call)["claimed_milestones"].Count();
    ValueList rewards = TakeOpenRewards(call);
    // Refused before CountDay, so a claim that brings nothing does not count for the streak.
    if (rewards.empty()) return call.Refuse(Message::CLAIM_AUTO_CLAIM_REWARD, Refusal::REWARDS_IS_EMPTY);
    const Bonus bonus = CountDay(call);
    const int64_t streak = AmountIn(call.player, "streak_days");
    for (Value& text : rewards) {
        const Portion raised = bonus.Raise(Portion(text.Text()));
        text = raised.item + ":" + std::to_string(raised.amount);
    }
    // "rewards" gathers all claims of the day for showing, "waiting" what is still to be paid.
    // Both hold the amounts already raised, so HandOverDay must not raise them again.
    claim["rewards"].List().AddAll(rewards);
    claim["waiting"].List().AddAll(rewards);
    TellLeagueData(call);
    ValueMap answer = {
        {"rewards", rewards}, {"cached_rewards", claim["rewards"]}, {"streak_days", streak}, {"ts", NowSeconds()}, {"order", 1}};
    if (streak >= kFullStreak) answer.Set("chance_multiplier", LuckOfToday());
    call.Send(Message::CLAIM_AUTO_CLAIM_REWARD, answer);
    Did(call, {"claimDay"});
    if (AmountIn(call.player, "daily_bag_time") != lastBag) Did(call, {"openItem", {"free"}}); // else no mission could ask for one today
    if (LeagueToday(call)["claimed_milestones"].Count() > milestones) Did(call, {"claimLastMilestone"}); // they are taken all at once
}

void ShowDay(Call& call)
{
    const Value rewards = Settled(call)["rewards"];
    call.Send(Message::GET_CACHED_DAILY_REWARDS, ValueMap{{"rewards", rewards}, {"cached_rewards", rewards}, {"ts", NowSeconds()},
                                                     {"chance_multiplier", AmountIn(call.player, "daily_luck")}});
}

bool IsDayWaiting(const Call& call)
{
    // Does not go through Settled, which would create or change the record just for a question.
    const Value claim = MapIn(call.player, "daily_claim");
    return claim && claim["waiting"].Count() > 0;
}

void HandOverDay(Call& call)
{
    const Value claim = Settled(call);
    if (claim["waiting"].List().empty()) return call.Refuse(Message::GET_AUTO_CLAIM_REWARD, Refusal::REWARDS_CACHE_NOT_FOUND);
    const ValueList waiting = claim["waiting"].List();
    // Emptied before anything is given: a repeated request finds nothing to pay, and the loop
    // works on the list taken above.
    claim.Set("waiting", ValueList());
    for (const Value& reward : waiting) GivePrize(call, Portion(reward.Text()));
    TellLeagueData(call); // laurels are among them
    call.Send(Message::GET_AUTO_CLAIM_REWARD);
    call.Send(Message::DAILY_CLAIM_BADGING);
}
