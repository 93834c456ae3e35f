#include "localserver/battle/BossBattle.h"

#include "engine/core/Json.h"
#include "localserver/battle/BossScripts.h"

#include <algorithm>

namespace BattleServer {

namespace {

// The user's side as the game has said it, against the boss.
Value SaidOfUser(const SampleContent& content, const ValueMap& players, const std::string& player, const std::string& boss)
{
    Value said = ValueMap{};
    for (const auto& [slot, info] : players)
        if (Record(info).Text("playerID") == player) said = info;
    const Tables tables(content, 0);
    const Record row = tables.Find("Boss", boss);
    said.Set("isBossMode", true);
    ValueList attributes; // what the boss is strong or weak against
    for (const Value& attribute : row.List("A8")) attributes.push_back(tables.Find("PlayerBoost", attribute.Text()).Text("A0"));
    said.Set("bossAttributeBoosts", attributes);
    said.Set("opponentWrestlersList", ValueList{ValueMap{{"ID", row.Text("A0")}, {"Level", 1}}});
    return said;
}

} // namespace

BossBattle::BossBattle(const SampleContent& content, const ValueMap& players, const std::string& player, const std::string& boss,
    BattleSetup setup, int64_t now)
    : m_boss(Tables(content, 0).Find("Boss", boss)),
      m_player(player),
      m_match(content, SaidOfUser(content, players, player, boss), std::move(setup)),
      m_latestStart(now + Rules::kGatheringSeconds)
{
    const double share = double(Boss().health) / std::max(1, Boss().maximum); // as the set-up wants it
    Boss().maximum = std::max(1, m_boss.Int("A2", 1));
    Boss().health = m_firstHealth = std::max(1, int(share * Boss().maximum));
    m_match.praise = [this] { return Praise(); };
    for (const auto& [slot, info] : players) {
        const Record said = info;
        const std::vector<Value> lineUp = said.List("playerWrestlersList");
        if (lineUp.empty()) continue;
        if (said.Text("playerID") == player) {
            m_breaker = ReadBreaker(lineUp.front());
            continue;
        }
        const Fighter fighter = Fighter::Read(m_match.tables, lineUp.front(), {});
        m_teammates.push_back({said.Text("playerID"), fighter.id, fighter.maximum, fighter.maximum,
            int(Rules::kGemsOfTeammate * fighter.MeanGemDamage()), ReadBreaker(lineUp.front())});
    }
}

// ---- What all are told

std::string BossBattle::HealthOfAll() const
{
    const Fighter& user = m_match.InRing(kUser);
    const Value all = ValueMap{{m_player, ValueMap{{"HP", user.health}, {"MAXHP", user.maximum}}}};
    for (const Teammate& one : m_teammates) all.Set(one.id, ValueMap{{"HP", one.health}, {"MAXHP", one.maximum}});
    return Json::Write(all);
}

// Whoever has hit hardest is the best of all. The user alone breaks gems, so that the others cannot be praised for that.
std::string BossBattle::Praise() const
{
    enum Title { MostDamage = 0, BenchWarmer = 9, MostGemsBroken = 11 };
    int own = m_firstHealth - m_match.InRing(kOpponent).health;
    for (const Teammate& one : m_teammates) own -= one.dealt;
    std::vector<std::pair<int, std::string>> players{{std::max(0, own), m_player}};
    for (const Teammate& one : m_teammates) players.emplace_back(one.dealt, one.id);
    std::ranges::stable_sort(players, std::greater(), &std::pair<int, std::string>::first);
    std::string text = ",mvp," + players[0].second + ",";
    for (const auto& [dealt, id] : players) {
        const Title title = id == players[0].second ? MostDamage : id == m_player ? MostGemsBroken : BenchWarmer;
        text += "," + id + "," + std::to_string(title) + "," + std::to_string(dealt);
    }
    return text;
}

Frame BossBattle::Begin()
{
    Frame frame = m_match.Begin();
    frame.data.set_endturntime(int32_t(m_latestStart));
    const Value players = ValueMap{};
    const auto add = [&](const std::string& id, const std::string& superstar, int health, int maximum, const Breaker& breaker) {
        players.Set(id, Json::Write(ValueMap{{"PlayerID", id}, {"BossBattleState", 1}, {"SSID", superstar}, {"CurrentHP", health},
                            {"MaxHP", maximum}, {"AbilitySet", ValueList{}}, {"BossBreaker", breaker.id}}));
    };
    add(m_player, User().id, User().health, User().maximum, m_breaker);
    for (const Teammate& one : m_teammates) add(one.id, one.superstar, one.health, one.maximum, one.breaker);
    frame.Then(Steps::RestoreTeammateInfo, Json::Write(players));
    return frame;
}

// A frame that answers nobody.
Frame BossBattle::Speak(bool isBoss, int64_t end)
{
    Frame frame(UserActions::ServerSendAction);
    frame.data.set_isbossturn(isBoss);
    frame.data.set_endturntime(int32_t(end));
    frame.data.set_turncount(2 * m_round - !isBoss);
    return frame;
}

// ---- Rounds

// The boss works through a list of turns, and from its end goes back to some place in it. Some moves come every turn.
BossBattle::Attacks BossBattle::NextAttacks() const
{
    const std::vector<Value> order = m_boss.List("A4"), counts = m_boss.List("A5");
    const int sets = std::max(1, int(counts.size())), again = std::clamp(m_boss.Int("A6"), 0, sets - 1), round = m_round - 1;
    Attacks attacks{.set = round < sets ? round : again + (round - sets) % (sets - again)};
    size_t first = 0;
    for (int set = 0; set < attacks.set; ++set) first += counts[size_t(set)].To<size_t>();
    const size_t count = counts.empty() ? 1 : counts[size_t(attacks.set)].To<size_t>();
    for (size_t i = first; i < std::min(first + count, order.size()); ++i) attacks.places.push_back(order[i].To<int>());
    for (const Value& place : m_boss.List("A7")) attacks.places.push_back(place.To<int>());
    return attacks;
}

Frame BossBattle::BeginPlayersTurn(int64_t now)
{
    ++m_round;
    m_stage = Stage::Players;
    m_stageEnd = now + PlayersSeconds();
    m_nextStrike = now + (m_round == 1 ? 1 : Rules::kTeammateSeconds);
    Frame frame = Speak(false, m_stageEnd);
    frame.Then(Steps::UpdateNextBossAttack, NextAttacks().set, 0);
    if (m_round == 1) return frame; // the board has lain right since the start
    m_match.frame = std::move(frame);
    for (Move& move : User().moves) {
        if (move.frozenTurns > 0 && --move.frozenTurns == 0) m_match.frame.With(Steps::SetFreezeMove, move.id, 0, "");
        if (move.dearerTurns > 0 && --move.dearerTurns == 0) move.cost -= std::exchange(move.dearerBy, 0);
    }
    m_match.CountLastingEffects(kUser);
    CountFury();
    m_match.frame.Then(Steps::FlipGemBoard, kUser);
    m_match.frame.Then(Steps::SwitchTurn, kUser);
    return std::move(m_match.frame);
}

Frame BossBattle::BeginBossTurn(int64_t now)
{
    m_stage = Stage::Boss;
    m_stageEnd = now + Rules::kBossSeconds;
    m_match.frame = Speak(true, m_stageEnd);
    m_match.frame.Then(Steps::UndoInvalidSwap);
    m_match.frame.Then(Steps::FlipGemBoard, kOpponent);
    m_match.CountLastingEffects(kOpponent);
    const Attacks attacks = NextAttacks();
    const std::vector<Value> moves = m_boss.List("A3");
    for (size_t i = 0; i < attacks.places.size(); ++i) {
        const size_t place = size_t(attacks.places[i]);
        if (place >= moves.size()) continue;
        const Record move = m_match.tables.Find("BossAbility", moves[place].Text());
        const Record script = m_match.tables.Find("BossAbilityTriggerScript", move.Text("C0"));
        const int health = User().health;
        const BossDeed deed = PerformBossMove(*this, move.Text("ID"), script);
        m_match.frame.Then(Steps::PlayBossMoveAnimation, int(i), attacks.set, deed.damage, 0, 0, 1);
        if (deed.damage > 0) HitAll(deed.damage);
        if (deed.tell) deed.tell(m_match.frame);
        if (User().health == 0 && health > 0) m_match.frame.Then(Steps::UpdateDeadPopup);
    }
    m_match.frame.Then(Steps::UpdateTeammateHPBar, HealthOfAll());
    m_match.frame.Then(Steps::LastBossAction);
    return std::move(m_match.frame);
}

void BossBattle::HitAll(int damage)
{
    for (Teammate& one : m_teammates) one.health = std::max(0, one.health - damage);
    Fighter& user = User();
    if (user.health == 0) return;
    user.health = std::max(0, user.health - damage);
    m_match.frame.Then(Steps::ShowHealthBarDamageText, kUser, damage, 0, user.health);
    m_match.frame.Then(Steps::SetHP, kUser, user.health, user.maximum);
}

// ---- The teammates

std::vector<Frame> BossBattle::Strike(int64_t now)
{
    m_nextStrike = now + Rules::kTeammateSeconds;
    Frame frame(UserActions::UpdateBossBattleUI);
    for (Teammate& one : m_teammates) {
        constexpr int kAlive = 2, kBeaten = 3;
        const int state = one.health > 0 ? kAlive : kBeaten;
        if (std::exchange(one.toldState, state) != state) frame.Then(Steps::UpdateTeammateState, one.id, state);
        if (one.health == 0 || Boss().health == 0) continue;
        const int damage = one.breaker.IsReady(now) ? Use(one.breaker, one.id, now, frame) : BlowOf(one);
        Boss().health = std::max(0, Boss().health - damage);
        one.dealt += damage;
        frame.Then(Steps::UpdateBossBattleHP, one.id, damage, Boss().maximum);
    }
    if (frame.data.battleaction().empty()) return {};
    std::vector<Frame> frames{std::move(frame)};
    if (Boss().health > 0) return frames;
    m_match.frame = Speak(false, m_stageEnd);
    m_match.End(kUser);
    frames.push_back(std::move(m_match.frame));
    return WithEnd(std::move(frames));
}

// ---- Time, and what the player wants

Frame BossBattle::TellTimeIsUp()
{
    m_match.frame = Speak(false, m_stageEnd);
    m_match.End(kOpponent);
    m_stage = Stage::Over;
    Frame frame(UserActions::UpdateBossBattleUI);
    frame.Then(Steps::BossBattleTimeout, kOpponent, 0, 0, 0, "0" + Praise());
    frame.data.set_data("Victory");
    return frame;
}

std::vector<Frame> BossBattle::WithEnd(std::vector<Frame> frames)
{
    if (!m_match.IsOver()) return frames;
    m_stage = Stage::Over;
    frames.back().data.set_data("Victory");
    return frames;
}

std::vector<Frame> BossBattle::Tick(int64_t now)
{
    std::vector<Frame> frames;
    const auto isDown = [](const Teammate& one) { return one.health == 0; };
    switch (m_stage) {
    case Stage::Over: return {};
    case Stage::Gathering:
        if (!m_arrived.empty() && m_arrivals <= m_teammates.size()) {
            if (m_arrivals == m_teammates.size()) frames.emplace_back(UserActions::PrepareBossBattle);
            else m_arrived += "-" + m_teammates[m_arrivals].id + "," + m_teammates[m_arrivals].superstar;
            if (m_arrivals < m_teammates.size()) frames.emplace_back(UserActions::UpdateSetupScreenInfo).data.set_data(m_arrived);
            ++m_arrivals;
            return frames;
        }
        if (now < m_latestStart) return {};
        m_end = now + Rules::kBossBattleSeconds;
        frames.push_back(BeginPlayersTurn(now));
        return frames;
    case Stage::Players:
        if (now >= m_nextStrike) frames = Strike(now);
        if (Frame charges = TellCharges(now); !charges.data.battleaction().empty()) frames.push_back(std::move(charges));
        if (!IsOver() && now >= m_stageEnd) {
            frames.push_back(BeginBossTurn(now));
            frames.emplace_back(UserActions::UpdateBossBattleUI).Then(Steps::UpdateBossActionBarTimer, m_stageEnd);
        }
        break;
    case Stage::Boss: // the game tells when it has shown all; should that be lost, the time is up some day
        if (now < m_stageEnd) break;
        frames.push_back(BeginPlayersTurn(now));
        frames.emplace_back(UserActions::UpdateBossBattleUI).Then(Steps::UpdatePlayerActionBarTimer, m_stageEnd);
        break;
    }
    const bool areAllDown = User().health == 0 && std::all_of(m_teammates.begin(), m_teammates.end(), isDown);
    if (!IsOver() && (now >= m_end || areAllDown)) frames.push_back(TellTimeIsUp());
    return frames;
}

std::vector<Frame> BossBattle::Answer(UserActions intent, const std::string& data, int64_t now)
{
    Frame frame(intent);
    std::vector<Frame> frames;
    switch (intent) {
    case UserActions::UpdateSetupScreenInfo: // the others follow one by one
        m_arrived = data;
        frame.data.set_data(data);
        break;
    case UserActions::FinishedIntroAnim:
        frames.emplace_back(UserActions::StartBossBattle);
        if (m_stage != Stage::Gathering) return frames;
        m_end = now + Rules::kBossBattleSeconds;
        frames.push_back(BeginPlayersTurn(now));
        frames.emplace_back(UserActions::UpdateBossBattleUI).Then(Steps::UpdatePlayerActionBarTimer, m_stageEnd);
        return frames;
    case UserActions::SetBossActionEnded:
        frames.push_back(std::move(frame));
        if (m_stage == Stage::Boss) {
            frames.push_back(BeginPlayersTurn(now));
            frames.emplace_back(UserActions::UpdateBossBattleUI).Then(Steps::UpdatePlayerActionBarTimer, m_stageEnd);
        }
        return frames;
    case UserActions::UseBossBreaker: {
        if (m_stage != Stage::Players || !m_breaker.IsReady(now) || User().health == 0) break;
        const int damage = Use(m_breaker, m_player, now, frames.emplace_back(UserActions::UpdateBossBattleUI));
        m_match.frame = std::move(frame);
        m_match.frame.Then(Steps::PlayBossBreakerAnimation, damage, 0, 0);
        m_match.Lose(kOpponent, damage);
        frames.push_back(std::move(m_match.frame));
        return WithEnd(std::move(frames));
    }
    case UserActions::Resurrect:
        if (User().health > 0 || m_stage == Stage::Over) {
            frame.Then(Steps::InvalidResurrectAction);
            break;
        }
        User().health = std::max(1, int(Rules::kHealthOfRisen * User().maximum));
        frame.Then(Steps::OnResurrect);
        frame.Then(Steps::SetHP, kUser, User().health, User().maximum);
        break;
    default:
        if (m_stage == Stage::Players && User().health > 0) return WithEnd(m_match.Answer(intent, data));
        if (intent == UserActions::Quit || intent == UserActions::ReconnectBossBattle) return WithEnd(m_match.Answer(intent, data));
        frame.Then(Steps::InvalidBossAction);
    }
    frames.push_back(std::move(frame));
    return frames;
}

} // namespace BattleServer
