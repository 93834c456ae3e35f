// BossBattle: those who fight beside the user.
#include "engine/core/Json.h"
#include "localserver/battle/BossBattle.h"

#include <algorithm>
#include <map>
#include <set>

namespace BattleServer {

// ---- What all are told of them

std::string BossBattle::TeamAsText() const
{
    // Each player's entry is itself written as JSON text inside the outer object, so a reader has
    // to parse twice; HealthOfAll nests plain objects instead.
    const Value players = ValueMap{};
    const auto add = [&](const std::string& id, State state, const std::string& superstar, int health, int maximum,
                         const std::vector<Move>& moves, const Breaker& breaker) {
        ValueList ids;
        for (const Move& move : moves) ids.push_back(move.id);
        players.Set(id, Json::Write(ValueMap{{"PlayerID", id}, {"BossBattleState", int(state)}, {"SSID", superstar}, {"CurrentHP", health},
                            {"MaxHP", maximum}, {"AbilitySet", ids}, {"BossBreaker", breaker.id}}));
    };
    const Fighter& user = m_match.InRing(kUser);
    // The user has no stored state, so it is derived from health and is never Comes or Away.
    add(m_player, user.health > 0 ? State::Fights : State::Beaten, user.id, user.health, user.maximum, user.moves, m_breaker);
    for (const Teammate& one : m_teammates) add(one.id, one.state, one.superstar, one.health, one.maximum, one.moves, one.breaker);
    return Json::Write(players);
}

std::string BossBattle::HealthOfAll() const
{
    const Fighter& user = m_match.InRing(kUser);
    const Value all = ValueMap{{m_player, ValueMap{{"HP", user.health}, {"MAXHP", user.maximum}}}};
    for (const Teammate& one : m_teammates) all.Set(one.id, ValueMap{{"HP", one.health}, {"MAXHP", one.maximum}});
    return Json::Write(all);
}

// Whoever has hit hardest is the best of all. The user alone breaks gems; the others are praised for what their breakers have done, each of
// these things once, or for how often they have used them. Only who has held back warms the bench, which takes more than a few blows.
std::string BossBattle::Praise() const
{
    // The numbers themselves go into the text at the end, so the order of these names must not
    // change.
    enum Title {
        MostDamage = 0,
        Healer,
        Buff,
        Debuff,
        MostBreakers,
        FewestBreakers,
        ShieldBreaker,
        SpeedUp,
        MostCleansed,
        BenchWarmer,
        MostMoves,
        MostGemsBroken
    };
    // Deeds that share a title compete for it, as Fury and Together do for Buff.
    static const std::map<std::string_view, Title> kTitles{{"HealTeam", Healer}, {"Fury", Buff}, {"Together", Buff}, {"Chill", Debuff},
        {"TearShield", ShieldBreaker}, {"SpeedUp", SpeedUp}, {"MoreTime", SpeedUp}, {"Cleanse", MostCleansed}};
    // The user's share is not counted anywhere here but is what remains of the boss's loss. From
    // 10000 down to 4000, with teammates at 2500 and 1500, leaves 2000. If the boss has healed,
    // the rest can fall below zero, which is then shown as 0.
    int own = m_firstHealth - m_match.InRing(kOpponent).health;
    std::vector<const Teammate*> mates;
    for (const Teammate& one : m_teammates) own -= one.dealt, mates.push_back(&one);
    std::vector<std::pair<int, std::string>> players{{std::max(0, own), m_player}};
    for (const Teammate& one : m_teammates) players.emplace_back(one.dealt, one.id);
    // The user was put in first and the sort is stable, so a tie for the most damage goes to the
    // user.
    std::ranges::stable_sort(players, std::greater(), &std::pair<int, std::string>::first);

    // Whoever has used a breaker most often chooses first among the titles for deeds, and the two
    // ends of this list decide on most and fewest below.
    std::ranges::stable_sort(mates, std::greater(), [](const Teammate* one) { return one->breaker.uses; });
    const bool hasBench = m_round > 1; // the first one is a minute long
    std::map<std::string, Title> titles{{m_player, own > 0 ? MostGemsBroken : hasBench ? BenchWarmer : FewestBreakers}};
    std::set<Title> given;
    for (const Teammate* one : mates) {
        const auto known = kTitles.find(one->breaker.deed);
        // The insertion comes last, so that a teammate who has not used the breaker cannot take
        // the title from one who has. If one with Fury used it 3 times and one with Together
        // twice, the first gets Buff and the second goes on to the other cases.
        const bool isFirst = one->breaker.uses > 0 && known != kTitles.end() && given.insert(known->second).second;
        const int uses = one->breaker.uses;
        // The first case that fits wins, so a title for a deed protects from the bench. That needs
        // less than half of the best damage, below 2500 if the best dealt 5000. A lone teammate is
        // both front and back, hence the test that the two differ.
        titles[one->id] = isFirst                                                                 ? known->second
                          : hasBench && one->dealt < players[0].first / 2                         ? BenchWarmer
                          : uses > m_breaker.uses && one == mates.front()                         ? MostBreakers
                          : uses <= m_breaker.uses && one == mates.back() && mates.front() != one ? FewestBreakers
                          : !hasBench && uses == 0                                                ? FewestBreakers
                                                                                                  : MostMoves;
    }
    // Has to follow the loop, as it replaces whatever title the best one had; a title for a deed
    // given up this way is not passed on.
    titles[players[0].second] = MostDamage;
    // The first part ends in a comma and each player begins with one, which leaves an empty field
    // between them: ",mvp,u,,u,0,4000,t,2,2500" for a user u ahead of a teammate t.
    std::string text = ",mvp," + players[0].second + ",";
    for (const auto& [dealt, id] : players) text += "," + id + "," + std::to_string(titles[id]) + "," + std::to_string(dealt);
    return text;
}

// Only health counts: a teammate who is away but has some left keeps the team standing.
bool BossBattle::AreAllDown() const
{
    return m_match.InRing(kUser).health == 0 && std::ranges::all_of(m_teammates, [](const Teammate& one) { return one.health == 0; });
}

// The pointer leads into m_teammates and holds only as long as that list is not changed; an id
// that is not in it gives nullptr.
BossBattle::Teammate* BossBattle::FindTeammate(const std::string& id)
{
    const auto found = std::ranges::find(m_teammates, id, &Teammate::id);
    return found == m_teammates.end() ? nullptr : &*found;
}

// ---- A round begins: who has fallen may get up once, and somebody may lose the connection

void BossBattle::TellTeam()
{
    for (Teammate& one : m_teammates) {
        // The dice come last, so a roll is made only for someone who may really get up. The state
        // stays Beaten here; LoseAndFind sets it to Fights from the new health and tells it.
        if (one.health == 0 && one.state == State::Beaten && !one.hasRisen && m_match.dice.Chance("rise", Rules::kPercentToRise)) {
            one.hasRisen = true;
            one.health = std::max(1, int(Rules::kHealthOfRisen * one.maximum));
            m_aside.Then(Steps::OnTeammateResurrect, one.id, one.health, one.maximum);
        }
        // Nobody leaves in the first round. One who has just got up counts as able to act and so
        // may leave in the same pass.
        if (one.CanAct() && m_round > 1 && m_match.dice.Chance("leave", Rules::kPercentToLeave)) {
            one.state = State::Away;
            one.returns = m_now + Rules::kSecondsAway;
            m_aside.Then(Steps::UpdateTeammateState, one.id, State::Away);
            // The game is told the end of the grace period as a point in time, while the actual
            // return is set by kSecondsAway.
            m_aside.Then(Steps::UpdateReconnectTimeLeft, one.id, m_now + int64_t(m_match.tables.Tunable("FBReconnectGracePeriod", 300)));
        }
    }
    LoseAndFind();
}

// Brings each state in line with health once nobody is kept away. Those who were still coming
// become fighters here, and one who comes back without health is Beaten. A state is told only when
// it has changed.
void BossBattle::LoseAndFind()
{
    for (Teammate& one : m_teammates) {
        if (one.state == State::Away && m_now < one.returns) continue;
        if (one.state == State::Away) m_aside.Then(Steps::UpdateReconnectTimeLeft, one.id, m_now + 1); // nobody waits any longer
        const State state = one.health > 0 ? State::Fights : State::Beaten;
        if (std::exchange(one.state, state) != state) m_aside.Then(Steps::UpdateTeammateState, one.id, state);
    }
}

// ---- While the players' time runs

// The shield takes the blow, or, where only gems of one colour break it, some of those.
void BossBattle::HitBoss(Teammate& one, int damage)
{
    Fighter& boss = Boss();
    if (boss.shield > 0) {
        // An ordinary shield of 300 under a blow of 500 wears off and lets 200 through. A shield
        // by gems swallows the whole blow, even when these gems are its last.
        const int worn = std::min(boss.shield, m_shield.isByGems ? Rules::kGemsBrokenByTeammate : damage);
        boss.shield -= worn;
        damage = m_shield.isByGems ? 0 : damage - worn;
        m_aside.Then(Steps::UpdateTeamBreakShield, worn, boss.shieldGem, one.id);
        TellShield(m_aside, Steps::SubStep_SetBossShield);
    }
    // Cut to the health that is left, so that dealt holds only what the boss really lost; Praise
    // relies on this when it works out the user's share.
    damage = std::min(damage, boss.health);
    boss.health -= damage;
    one.dealt += damage;
    m_aside.Then(Steps::UpdateBossBattleHP, one.id, damage, boss.maximum);
}

void BossBattle::Strike()
{
    // Decided once before the loop, so that all teammates strike on the same beat. The next beat
    // counts from now, so a late call is not followed by extra blows to catch up.
    const bool isTime = m_now >= m_nextStrike;
    if (isTime) m_nextStrike = m_now + Rules::kTeammateSeconds;
    for (Teammate& one : m_teammates) {
        // The boss's health is looked at anew for each teammate, since the one before may have
        // beaten it.
        if (!one.CanAct() || Boss().health == 0) continue;
        // A breaker does not wait for the beat: it goes off once it is ready and either asked for
        // or left lying long enough. It takes the place of that teammate's plain blow.
        const bool usesBreaker = one.breaker.IsReady() && (one.breaker.isAskedFor || one.breaker.readySince >= Rules::kPatienceOfTeammate);
        if (usesBreaker) HitBoss(one, Use(one.breaker, one.id));
        else if (isTime) {
            // The limit laid by the boss is applied here to plain blows, after fury: 200 with 50
            // percent fury is 300, and a limit of 150 leaves 150.
            const Buff* const cap = Boss().buffs.Find(BuffEffectType::DamageCaping);
            HitBoss(one, cap ? std::min(BlowOf(one), int(cap->value)) : BlowOf(one));
        }
    }
    AskForBreaker();
}

// Whoever lets a full breaker lie is asked for it, once.
void BossBattle::AskForBreaker()
{
    if (!m_breaker.IsReady() || m_breaker.isAskedFor || User().health == 0 || m_breaker.readySince < Rules::kPatienceOfTeammate) return;
    // A request has to come from somebody, so none is made while all teammates are down or away;
    // the flag stays unset and a later call can still ask.
    if (std::ranges::none_of(m_teammates, &Teammate::CanAct)) return;
    m_breaker.isAskedFor = true;
    m_aside.Then(Steps::OnReceivedBBRequest, m_player);
}

} // namespace BattleServer
