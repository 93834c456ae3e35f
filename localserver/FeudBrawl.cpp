#include "localserver/FeudBrawl.h"

#include "localserver/Answers.h"
#include "localserver/battle/Fighter.h"
#include "localserver/BossScouts.h"
#include "localserver/people/Acts.h"
#include "localserver/people/Lineup.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"

static constexpr int kFightsOfClaim = 3, kPointsOfWin = 100, kPointsOfDefeat = 20;
static constexpr int64_t kBetweenActs = 360, kRound = 30; // s, of each of them; from a claim to the first fight, and to the next
static constexpr uint64_t kAboutActs = 703;

// ---- Superstars

static std::string LongIdOf(const Call& call, const std::string& row)
{
    const Value pair = call.content.Row("WrestlerMapSTL", row);
    return pair ? pair["Long"].Text() : row;
}

// As the server keeps those of players: with the moves that everybody has at first.
Value FullRecord(const Call& call, const Value& fighter)
{
    const Value row = call.content.Row("Wrestler", fighter["ID"].Text());
    const ValueList& levels = call.content.Table("XPTables").List();
    const size_t level = std::min(size_t(std::max<int64_t>(AmountIn(fighter, "Level"), 1)), levels.size());
    return ValueMap{{"ID", LongIdOf(call, fighter["ID"].Text())}, {"CurrentHP", row["B1"]}, {"HPUpdatedTime", 0}, {"HPInjuredTime", 0},
        {"Xp", levels[level - 1]["Superstar"]}, {"StartedRarity", row["A0"]}, {"StartedTier", row["E9"]},
        {"InnateCards", InnateCardsOf(row)}, {"Loadout", FirstLoadoutOf(row)}, {"PassiveAbility", ValueMap()}, {"SkinsOwned", ValueList()},
        {"SkinID", ""}};
}

static Value OwnedBy(const Call& call, int64_t number)
{
    for (const Value& superstar : call.player["superstars"].List())
        if (AmountIn(superstar, "UniqueID") == number) return superstar;
    return {};
}

// Enough to tell the better ones.
static int64_t StrengthOf(const Call& call, const Value& superstar)
{
    return AmountIn(RowOf(call, superstar), "E2") * (10 + LevelOf(call, superstar));
}

// The player's line-up by the numbers of his superstars, which stay the same when they rise. Before he has chosen, the best who are well.
// In a team it stays as it was when he joined; until then nobody can stand in it whom a fight card holds.
ValueList LineupOfPlayer(const Call& call)
{
    const Value brawl = MapIn(MapIn(call.player, "feud"), "brawl");
    if (brawl && brawl.Contains("lineup")) return brawl["lineup"].List();
    const auto isHeld = [](const Value& superstar) {
        return superstar && superstar.Contains("InFightCard") && superstar["InFightCard"].Bool();
    };
    if (call.player.Contains("feud_lineup")) {
        ValueList chosen;
        for (const Value& number : call.player["feud_lineup"].List())
            chosen.push_back(isHeld(OwnedBy(call, number.To<int64_t>())) ? Value(0) : number);
        return chosen;
    }
    std::vector<Value> fit;
    for (const Value& superstar : call.player["superstars"].List())
        if (IsFit(call, superstar) && !isHeld(superstar) && !WaitsForBoss(call, superstar)) fit.push_back(superstar);
    std::ranges::stable_sort(fit, std::greater(), [&](const Value& superstar) { return StrengthOf(call, superstar); });
    ValueList numbers;
    for (size_t i = 0; i < kPlacesInFeud; ++i) numbers.push_back(i < fit.size() ? AmountIn(fit[i], "UniqueID") : 0);
    return numbers;
}

Value RosterOf(const Call& call)
{
    ValueList ids;
    int64_t talent = 0;
    for (const Value& number : LineupOfPlayer(call)) {
        const Value superstar = OwnedBy(call, number.To<int64_t>());
        ids.push_back(superstar ? RowOf(call, superstar)["ID"] : Value(""));
        if (superstar) talent += FighterOf(call, superstar).talent;
    }
    return ValueMap{{"Talent", talent}, {"Wrestlers", ids}};
}

ValueList RecordsOfPlayer(const Call& call)
{
    ValueList records;
    for (const Value& number : LineupOfPlayer(call)) records.push_back(OwnedBy(call, number.To<int64_t>()));
    return records;
}

// ---- The brawl, played up to a moment

static void LetGo(BrawlMember& member)
{
    if (!member.claims) return;
    member.claims->claimedBy.clear();
    member.claims->fights.clear();
    member.claims = nullptr;
}

static void Claim(BrawlMember& member, BrawlMember& other)
{
    LetGo(member);
    member.claims = &other;
    other.claimedBy = member.id;
    other.fights.clear();
}

static bool IsDone(BrawlMember& claimed) { return claimed.fights.size() >= size_t(kFightsOfClaim) || !claimed.FindFit(); }

// An act: somebody claims an opponent, fights him once or twice, and lets him go.
static int FightsOf(const Act& act) { return act.luck % 4 == 0 ? 2 : 1; }

// Mates leave the player somebody to fight.
static void BeginAct(Brawl& brawl, size_t side, BrawlMember& member, const Act& act)
{
    std::vector<BrawlMember>& others = brawl.sides[1 - side];
    const auto isFree = [](BrawlMember& other) { return other.claimedBy.empty() && other.FindFit(); };
    const bool isPlayerIdle = side == 0 && !brawl.sides[0][0].claims;
    if (!member.FindFit() || std::ranges::count_if(others, isFree) <= (isPlayerIdle ? 1 : 0)) return;
    for (size_t i = 0; i < others.size(); ++i)
        if (BrawlMember& other = others[(act.luck + i) % others.size()]; isFree(other)) {
            Claim(member, other);
            member.claimedAt = act.time;
            brawl.news.emplace_back(act.time, true);
            return;
        }
}

// Whoever attacks gets away; the player's own superstars are safe while he is elsewhere.
static void FightInAct(Brawl& brawl, BrawlMember& member, int64_t time, uint64_t luck)
{
    BrawlMember& other = *member.claims;
    BrawlFighter* const hit = other.FindFit();
    if (!hit || !member.FindFit()) return;
    const bool isWon = luck % 100 < 45;
    if (!other.IsPlayer()) hit->health = isWon ? 0 : std::max(0.1, hit->health - 0.3);
    other.fights.push_back(isWon);
    member.score += isWon ? kPointsOfWin + int(luck / 100 % 5) * 10 : kPointsOfDefeat;
    brawl.news.emplace_back(time, true);
}

static void GoOnInBrawl(Brawl& brawl, size_t side, BrawlMember& member, const Act& act, int round)
{
    if (round == 0) return BeginAct(brawl, side, member, act);
    if (!member.claims || member.claimedAt != act.time) return; // nobody was free
    const int64_t time = act.time + round * kRound;
    if (round <= FightsOf(act)) return FightInAct(brawl, member, time, Fate(act.luck, uint64_t(round)));
    LetGo(member);
    brawl.news.emplace_back(time, false);
}

// What the player has done: {"time", "what": "claim", "release", "fight" or "end", "who"}.
static void Replay(Brawl& brawl, const Value& deed)
{
    BrawlMember& self = brawl.sides[0][0];
    const std::string& what = deed["what"].Text();
    const int64_t time = AmountIn(deed, "time");
    BrawlMember* const other = brawl.Find(deed["who"].Text());
    if (what == "end") brawl.end = time;
    else if (what == "release") LetGo(self);
    else if (what == "claim" && other) Claim(self, *other);
    else if (what == "fight" && other) {
        for (BrawlFighter& fighter : other->fighters)
            if (fighter.id == deed["superstar"].Text()) fighter.health = deed["left"].To<double>();
        other->fights.push_back(deed["won"]);
        self.score += AmountIn(deed, "score");
        if (IsDone(*other)) LetGo(self);
    }
    brawl.news.emplace_back(time, what != "release");
}

Brawl PlayBrawl(const Call& call, const Value& kept, int64_t until)
{
    Brawl brawl;
    const int64_t begin = AmountIn(kept, "begin");
    brawl.end = AmountIn(kept, "end");
    for (size_t side = 0; side < 2; ++side)
        for (const Value& member : kept["sides"][int(side)].List()) {
            const int who = member["who"].To<int>();
            const bool isPlayer = who == Person::kNobody;
            BrawlMember& added = brawl.sides[side].emplace_back(BrawlMember{who, isPlayer ? call.player["id"].Text() : Person(who).Id(),
                isPlayer ? call.player["name"].Text() : Person(who).Name(), member["lineup"], {}, 0, nullptr, 0, "", {}});
            for (const Value& fighter : member["lineup"].List()) added.fighters.push_back({fighter["ID"].Text()});
        }

    struct Step {
        int64_t time;
        Act act;
        int round;
        size_t side, member;
        const Value* deed;
    };
    std::vector<Step> steps;
    for (size_t side = 0; side < 2; ++side)
        for (size_t i = 0; i < brawl.sides[side].size(); ++i)
            if (const int who = brawl.sides[side][i].who; who != Person::kNobody)
                for (const Act& act :
                    ActsBetween({Fate(kept["id"].Text(), kAboutActs, uint64_t(who)), {.first = who, .count = 1}, kBetweenActs}, begin,
                        std::min(until, brawl.end)))
                    for (int round = 0; round <= FightsOf(act) + 1; ++round)
                        steps.push_back({act.time + round * kRound, act, round, side, i, nullptr});
    for (const Value& deed : kept["deeds"].List()) steps.push_back({AmountIn(deed, "time"), {}, 0, 0, 0, &deed});
    std::ranges::stable_sort(steps, {}, &Step::time);
    for (const Step& step : steps) {
        if (step.time > std::min(until, brawl.end)) break;
        if (step.deed) Replay(brawl, *step.deed);
        else GoOnInBrawl(brawl, step.side, brawl.sides[step.side][step.member], step.act, step.round);
        if (brawl.IsBeaten(1)) brawl.end = step.time; // the other side: nobody knocks out the player while he is away
    }
    return brawl;
}
