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

bool HasSteps(const Frame& frame) { return frame.data.battleaction_size() > 0; }

} // namespace

BossBattle::BossBattle(const SampleContent& content, const ValueMap& players, const std::string& player, const std::string& boss,
    BattleSetup setup, int64_t now)
    : m_setup(std::move(setup)),
      m_boss(Tables(content, 0).Find("Boss", boss)),
      m_player(player),
      m_match(content, SaidOfUser(content, players, player, boss), m_setup),
      m_now(now),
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
            m_breaker = ReadBreaker(lineUp.front(), 0);
            continue;
        }
        const Fighter fighter = Fighter::Read(m_match.tables, lineUp.front(), {});
        m_teammates.push_back({.id = said.Text("playerID"),
            .superstar = fighter.id,
            .health = fighter.maximum,
            .maximum = fighter.maximum,
            .damage = int(Rules::kGemsOfTeammate * fighter.MeanGemDamage()),
            .moves = fighter.moves,
            .breaker = ReadBreaker(lineUp.front(), m_teammates.size() + 1)});
    }
}

Frame BossBattle::Begin()
{
    Frame frame = m_match.Begin();
    frame.data.set_endturntime(int32_t(m_latestStart));
    return frame;
}

// ---- Frames

// One that answers nobody.
Frame BossBattle::Speak(bool isBoss) const
{
    Frame frame(UserActions::ServerSendAction);
    frame.data.set_isbossturn(isBoss);
    frame.data.set_endturntime(int32_t(m_stageEnd));
    frame.data.set_turncount(2 * m_round - !isBoss);
    return frame;
}

// With what the second lane is to show meanwhile.
std::vector<Frame> BossBattle::Collect(std::vector<Frame> frames)
{
    if (HasSteps(m_aside)) frames.insert(frames.begin(), std::exchange(m_aside, Frame(UserActions::UpdateBossBattleUI)));
    if (!m_match.IsOver()) return frames;
    m_stage = Stage::Over;
    if (!frames.empty()) frames.back().data.set_data("Victory");
    return frames;
}

std::vector<Frame> BossBattle::Restore()
{
    const bool isBoss = m_stage == Stage::Boss;
    Frame& frame = m_match.frame = Speak(isBoss);
    frame.data.set_type(int(UserActions::ReconnectBossBattle));
    if (m_stage == Stage::Gathering) {
        frame.data.set_endturntime(int32_t(m_latestStart));
        const bool isPrepared = m_arrivals > m_teammates.size();
        if (isPrepared) frame.Then(Steps::RestoreBattleSetupState, NameOf(UserActions::PrepareBossBattle));
        return {std::move(frame)};
    }
    frame.Then(Steps::RestoreBattleSetupState, NameOf(UserActions::StartBossBattle));
    frame.Then(Steps::RestoreTeammateInfo, TeamAsText());
    m_match.Restore();
    frame.Then(Steps::UpdateNextBossAttack, NextAttacks().set, 0);
    for (const Spell& spell : m_spells) frame.Then(spell.step, spell.data(spell.turns));
    if (Boss().shield > 0) TellShield(frame, Steps::SetBossShield);
    frame.Then(Steps::GetBossBreakerBuff, EffectsAsText());
    frame.Then(Steps::RestoreTurnTimer, isBoss ? kOpponent : kUser, m_stageEnd, 0);
    frame.Then(Steps::RestoreSetTurnIndex, isBoss ? kOpponent : kUser);
    if (!isBoss && User().health > 0) m_match.AskForGems();
    m_aside.Then(Steps::UpdateServerTime, m_now, m_end);
    ForEachBreaker([this](const std::string& player, const Breaker& breaker) { TellCharge(player, breaker); });
    return Collect({std::move(frame)});
}

// ---- The attacks

// The boss works through a list of turns, and from its end goes back to some place in it. Some moves come every turn.
BossBattle::Attacks BossBattle::NextAttacks() const
{
    const std::vector<Value> order = m_boss.List("A4"), counts = m_boss.List("A5");
    const int sets = std::max(1, int(counts.size())), again = std::clamp(m_boss.Int("A6"), 0, sets - 1),
              round = m_firstSet + std::max(0, m_round - 1);
    Attacks attacks{.set = round < sets ? round : again + (round - sets) % (sets - again)};
    size_t first = 0;
    for (int set = 0; set < attacks.set; ++set) first += counts[size_t(set)].To<size_t>();
    const size_t count = counts.empty() ? 1 : counts[size_t(attacks.set)].To<size_t>();
    for (size_t i = first; i < std::min(first + count, order.size()); ++i) attacks.places.push_back(order[i].To<int>());
    for (const Value& place : m_boss.List("A7")) attacks.places.push_back(place.To<int>());
    return attacks;
}

// Some depend on what the players do, who see at once what awaits them.
void BossBattle::TellGrowingAttacks(Frame& frame, Steps step)
{
    const std::vector<Value> moves = m_boss.List("A3");
    for (const int place : NextAttacks().places) {
        if (size_t(place) >= moves.size()) continue;
        const Record move = m_match.tables.Find("BossAbility", moves[size_t(place)].Text());
        const Record script = m_match.tables.Find("BossAbilityTriggerScript", move.Text("C0"));
        if (!IsGrowingWithPlayers(script)) continue;
        const int damage = DamageOfBossMove(*this, script);
        if (std::exchange(m_toldAttacks[script.Text("ID")], damage) != damage) frame.Then(step, m_player, script.Text("ID"), damage);
    }
}

void BossBattle::HitAll(int damage)
{
    for (Teammate& one : m_teammates)
        if (one.health > 0) one.health = m_match.dice.Chance("fall", Rules::kPercentToFall) ? 0 : std::max(0, one.health - damage);
    Fighter& user = User();
    if (user.health == 0 || m_round == m_untouchable) return;
    const int absorbed = std::min(user.shield, damage);
    user.shield -= absorbed;
    user.health = std::max(0, user.health - (damage - absorbed));
    m_match.frame.Then(Steps::ShowHealthBarDamageText, kUser, damage, 0, user.health);
    m_match.frame.Then(Steps::SetHP, kUser, user.health, user.maximum);
    if (absorbed == 0) return;
    m_match.frame.With(Steps::SetShield, kUser, user.shield, user.fullShield);
    m_match.frame.With(Steps::UpdateShieldProgressBar, kUser, 1);
}

// ---- What stays for some turns

void BossBattle::Lay(Spell spell)
{
    const std::string name = spell.data(0);
    std::erase_if(m_spells, [&](const Spell& known) {
        if (known.data(0) != name) return false;
        known.end();
        return true;
    });
    spell.since = m_round;
    m_spells.push_back(std::move(spell));
}

// When the turn of those whom it concerns is over; the one in which it was laid does not count.
void BossBattle::CountSpells(bool ofBoss)
{
    const int maximum = User().maximum;
    std::erase_if(m_spells, [&](Spell& spell) {
        if (spell.IsOfBoss() != ofBoss || spell.since == m_round) return false;
        --spell.turns;
        if (ofBoss) m_aside.Then(Steps::Sub_SetBossBuffStats, spell.data(spell.turns));
        else m_match.frame.Then(spell.step, spell.data(spell.turns));
        if (spell.turns > 0) return false;
        spell.end();
        return true;
    });
    if (User().maximum != maximum) m_aside.Then(Steps::UpdatePlayerHP, kUser, User().health, User().maximum);
}

void BossBattle::RaiseShield(const std::string& id, int strength, GemType gem, bool isByGems, int turns)
{
    Boss().shield = Boss().fullShield = strength;
    Boss().shieldGem = gem;
    m_shield = {.id = id, .isByGems = isByGems, .turns = turns, .since = m_round, .told = 0};
    TellShield(m_match.frame, Steps::SetBossShield);
}

// "full,left,gem,broken by gems?,turns,shown?,id"
void BossBattle::TellShield(Frame& frame, Steps step)
{
    const Fighter& boss = Boss();
    m_shield.told = boss.shield;
    frame.Then(
        step, boss.fullShield, boss.shield, boss.shieldGem, int(m_shield.isByGems), m_shield.turns, int(boss.shield > 0), m_shield.id);
}

void BossBattle::CountShield()
{
    if (Boss().shield == 0 || m_shield.since == m_round) return;
    if (--m_shield.turns > 0) return TellShield(m_aside, Steps::Sub_UpdateBossShieldTurn);
    Boss().shield = m_shield.told = 0;
    m_match.frame.Then(Steps::SetBossShield, "x");
}

// ---- Rounds

void BossBattle::Start(std::vector<Frame>& frames)
{
    frames.emplace_back(UserActions::StartBossBattle);
    m_end = m_now + m_setup.bossSeconds;
    if (m_setup.round) m_round = *m_setup.round - 1;
    else m_firstSet = m_match.dice.opponents.Below(int(m_boss.List("A5").size())); // it does not do the same each time
    frames.push_back(BeginPlayersTurn());
}

void BossBattle::GiveTurnToUser()
{
    m_match.frame.Then(Steps::FlipGemBoard, kUser);
    m_match.frame.Then(Steps::SwitchTurn, kUser);
    m_match.AskForGems(); // the boss may have come in between
}

Frame BossBattle::BeginPlayersTurn()
{
    const bool isFirst = m_stage == Stage::Gathering;
    m_aside.Then(Steps::UpdateServerTime, m_now, m_end);
    if (isFirst) m_aside.Then(Steps::InitTeammate, TeamAsText());
    CountSpells(/*ofBoss=*/true);
    ++m_round;
    m_stage = Stage::Players;
    m_stageEnd = m_now + PlayersSeconds();
    m_nextStrike = m_now + (isFirst ? 1 : Rules::kTeammateSeconds);
    SlowBreakers(0);
    TellTeam();
    m_match.frame = Speak(false);
    m_match.frame.Then(Steps::UpdateNextBossAttack, NextAttacks().set, 0);
    if (!isFirst) { // the board has lain right since the start
        m_match.CountLastingEffects(kUser);
        m_match.CountTriggeredBuffs(kUser);
        CountEffects();
        m_match.TellStrength(m_match.frame);
        if (User().health > 0) GiveTurnToUser(); // the others play on without him
    }
    TellGrowingAttacks(m_aside, Steps::Sub_UpdateRealtimeBossDamage);
    m_aside.Then(Steps::UpdatePlayerActionBarTimer, m_stageEnd);
    return std::move(m_match.frame);
}

Frame BossBattle::BeginBossTurn()
{
    m_stage = Stage::Boss;
    m_stageEnd = m_now + Rules::kBossSeconds;
    m_match.frame = Speak(true);
    m_match.frame.Then(Steps::UndoInvalidSwap);
    m_match.frame.Then(Steps::FlipGemBoard, kOpponent);
    m_match.frame.Then(Steps::SwitchTurn, kOpponent); // it closes what the player has open
    CountSpells(/*ofBoss=*/false);
    CountShield();
    m_match.CountLastingEffects(kOpponent);
    const Attacks attacks = NextAttacks();
    const std::vector<Value> moves = m_boss.List("A3");
    for (size_t i = 0; i < attacks.places.size(); ++i) {
        const size_t place = size_t(attacks.places[i]);
        if (place >= moves.size()) continue;
        const Record move = m_match.tables.Find("BossAbility", moves[place].Text());
        const Record script = m_match.tables.Find("BossAbilityTriggerScript", move.Text("C0"));
        const int health = User().health, damage = DamageOfBossMove(*this, script) * (100 - m_chill.percent) / 100;
        if (i > 0) m_match.frame.Then(Steps::UpdateNextBossAttack, attacks.set, int(i));
        m_match.frame.Then(Steps::PlayBossMoveAnimation, int(i), attacks.set, m_round == m_untouchable ? 0 : damage, 0, 0, 1);
        if (damage > 0) HitAll(damage);
        DoBossMove(*this, move.Text("ID"), script);
        if (User().health == 0 && health > 0) m_match.frame.Then(Steps::UpdateDeadPopup);
    }
    m_match.frame.Then(Steps::UpdateTeammateHPBar, HealthOfAll());
    m_match.frame.Then(Steps::LastBossAction);
    m_aside.Then(Steps::UpdateServerTime, m_now, m_end);
    m_aside.Then(Steps::UpdateBossActionBarTimer, m_stageEnd);
    return std::move(m_match.frame);
}

void BossBattle::TellTimeIsUp()
{
    m_match.End(kOpponent);
    m_aside = Frame(UserActions::UpdateBossBattleUI); // nothing else counts any more
    m_aside.Then(Steps::BossBattleTimeout, kOpponent, 0, 0, 0, "0" + Praise());
}

std::vector<Frame> BossBattle::Gather()
{
    std::vector<Frame> frames;
    if (m_now >= m_latestStart) {
        Start(frames);
    } else if (!m_arrived.empty() && m_arrivals <= m_teammates.size()) {
        if (m_arrivals == m_teammates.size()) frames.emplace_back(UserActions::PrepareBossBattle);
        else m_arrived += "-" + m_teammates[m_arrivals].id + "," + m_teammates[m_arrivals].superstar;
        if (m_arrivals < m_teammates.size()) frames.emplace_back(UserActions::UpdateSetupScreenInfo).data.set_data(m_arrived);
        ++m_arrivals;
    }
    return frames;
}

std::vector<Frame> BossBattle::Tick(int64_t now)
{
    m_now = now;
    if (m_stage == Stage::Over) return {};
    if (m_stage == Stage::Gathering) return Collect(Gather());
    std::vector<Frame> frames;
    const auto add = [&frames](Frame frame) {
        if (HasSteps(frame)) frames.push_back(std::move(frame));
    };
    m_match.frame = Speak(m_stage == Stage::Boss);
    ChargeBreakers();
    LoseAndFind();
    if (m_stage == Stage::Players) {
        Strike();
        if (Boss().health == 0) {
            m_match.frame.Then(Steps::SetHP, kOpponent, 0, Boss().maximum); // a mate's last blow is shown only beside the end
            m_match.End(kUser);
        }
    }
    add(std::move(m_match.frame));
    if (!m_match.IsOver() && (m_now >= m_end || AreAllDown())) {
        TellTimeIsUp();
        frames.clear();
    } else if (!m_match.IsOver() && m_now >= m_stageEnd) {
        add(m_stage == Stage::Players ? BeginBossTurn() : BeginPlayersTurn()); // should the game not tell that it has shown all
    }
    return Collect(std::move(frames));
}

// ---- What the player wants

// The boss lets go of who gets up again.
void BossBattle::Rise()
{
    Fighter& user = User();
    m_match.helps.push_back("HardCurrency");
    user.health = std::max(1, int(Rules::kHealthOfRisen * user.maximum));
    m_untouchable = m_stage == Stage::Players ? m_round : m_round + 1;
    m_aside.Then(Steps::OnBossResurrect, kUser, m_player);
    m_aside.Then(Steps::ShowBossHealthBarDamageText, kUser, -user.health, 0, user.health);
    m_aside.Then(Steps::SetBossResurrectHP, kUser, user.health, user.maximum);
    if (m_stage == Stage::Players) GiveTurnToUser();
}

std::vector<Frame> BossBattle::Answer(UserActions intent, const std::string& data, int64_t now)
{
    m_now = now;
    std::vector<Frame> frames;
    m_match.frame = Frame(intent);
    Frame& frame = m_match.frame;
    switch (intent) {
    case UserActions::UpdateSetupScreenInfo: // the others follow one by one
        if (m_arrived.empty()) m_arrived = data;
        frame.data.set_data(m_arrived);
        break;
    case UserActions::FinishedIntroAnim:
        if (m_stage == Stage::Gathering) Start(frames);
        else frames.emplace_back(UserActions::StartBossBattle);
        return Collect(std::move(frames));
    case UserActions::SetBossActionEnded:
        frames.push_back(std::move(frame));
        if (m_stage == Stage::Boss) frames.push_back(BeginPlayersTurn());
        return Collect(std::move(frames));
    case UserActions::UseBossBreaker:
        if (m_stage == Stage::Players && m_breaker.IsReady() && User().health > 0) {
            const int damage = Use(m_breaker, m_player);
            frame.Then(Steps::PlayBossBreakerAnimation, damage, 0, 0);
            m_match.Lose(kOpponent, damage);
        }
        break;
    case UserActions::PingBBTeammate:
        if (Teammate* const one = FindTeammate(data)) one->breaker.isAskedFor = true;
        break;
    case UserActions::Resurrect:
        if (User().health > 0 || m_stage == Stage::Over) frame.Then(Steps::InvalidResurrectAction);
        else Rise();
        break;
    case UserActions::ReconnectBossBattle: return Restore();
    case UserActions::GiveUpBossBattle: // the others go on without him
        m_match.End(kOpponent);
        m_stage = Stage::Over;
        m_aside = Frame(UserActions::UpdateBossBattleUI);
        m_aside.Then(Steps::OnGiveUpBossBattle);
        return {std::move(m_aside), Frame(intent)};
    default:
        if (intent == UserActions::Quit || (m_stage == Stage::Players && User().health > 0)) {
            frames = m_match.Answer(intent, data);
            if (m_match.IsOver()) return Collect(std::move(frames));
            if (Boss().shield != m_shield.told) TellShield(frames.back(), Steps::SetBossShield);
            TellGrowingAttacks(frames.back(), Steps::UpdateRealtimeBossDamage);
            return Collect(std::move(frames));
        }
        frame.Then(Steps::InvalidBossAction);
        if (intent == UserActions::SwapGems) m_aside.Then(Steps::Sub_UndoInvalidSwap);
        if (intent == UserActions::UseAbility) m_aside.Then(Steps::UseAbilityInvalid); // it frees the popup that asked
    }
    frames.push_back(std::move(frame));
    return Collect(std::move(frames));
}

} // namespace BattleServer
