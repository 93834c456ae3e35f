#include "localserver/battle/BattleSocket.h"

#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "localserver/Answers.h"
#include "localserver/battle/Rules.h"

#include <algorithm>

namespace BattleServer {

static Value WhatTheGameSaid(const Value& player)
{
    const Value battle = MapIn(player, "battle"), said = battle ? Json::Parse(battle["battle_data"].To<std::string>()) : Value();
    if (said.IsMap() && battle.Contains("foes_left")) said.Set("foesLeft", battle["foes_left"]); // this the server knows better
    return said.IsMap() ? said : ValueMap{};
}

void BattleSocket::Open(const Request& request, std::shared_ptr<Socket> socket)
{
    const std::string id = request.path + "/" + request.query["battleid"]; // a boss's clock must not find a match of the same number
    if (!RecordOf(id)) return socket->Close(1000, "server kick out");      // a phone that was put away wants its match back
    m_socket = socket;
    // Another phone may still play, or one that has lost this connection without knowing it.
    socket->onMessage = [this, own = m_socket](const std::string& bytes) {
        if (own.lock() == m_socket.lock()) Receive(bytes);
    };
    if ((m_match || m_boss) && id == m_id) { // back after a lost connection: the game drops what it has played, and repeats what was lost
        m_first.data.set_index(m_index);
        Send(m_first);
        if (m_boss && !m_boss->IsOver()) return Say(m_boss->Restore()); // the others have not waited
        for (Frame& frame : m_answer) Send(frame);
        return;
    }
    m_id = id;
    m_index = 0;
    m_answer.clear();
    m_isFinished = m_hasLeft = false;
    m_messages = 0;
    m_lost = m_next.lost;
    m_late = m_next.late;
    m_match.reset();
    m_boss.reset();
    if (request.path.ends_with("play_boss")) return OpenBossBattle(id);
    if (const Value* first = m_player.Find("first_match"); first && m_player["beginner"].Bool() && !m_next.seed)
        m_next = BattleSetup::Read(Json::Write(*first)); // in which nothing may go wrong
    m_idleSeconds = m_next.idleSeconds;
    m_match.emplace(m_content, WhatTheGameSaid(m_player), std::exchange(m_next, {}));
    m_match->endTime = NowSeconds() + Rules::kTimedSeconds;
    if (m_match->IsTimed()) m_after(Rules::kTimedSeconds * 1000, [this, id] { EndInTime(id); });
    m_first = m_match->Begin();
    Send(m_first);
}

// Whoever tests the game can lose one message, or hold it back until `later`. Nobody waits for those that only tell of life.
bool BattleSocket::Arrives(const BattleActionData& message, std::function<void()> later)
{
    constexpr int kLate = 8000; // ms
    if (message.type() == int(UserActions::ExtendIdleTime)) return true;
    ++m_messages;
    if (m_messages == m_late) m_after(kLate, std::move(later));
    return m_messages != m_lost && m_messages != m_late;
}

void BattleSocket::Receive(const std::string& bytes)
{
    BattleActionData intent;
    if ((!m_match && !m_boss) || !intent.ParseFromString(bytes)) return;
    const auto later = [this, intent, id = m_id] {
        if (id == m_id) Take(intent);
    };
    if (Arrives(intent, later)) Take(intent);
}

void BattleSocket::Take(const BattleActionData& intent)
{
    switch (UserActions(intent.type())) {
    case UserActions::OnAppPause:
    case UserActions::OnAppFocus:
    case UserActions::PlayerDisconnected: return; // told, not asked
    case UserActions::ExtendIdleTime: {
        Frame times(UserActions::ExtendIdleTime);
        times.data.set_index(intent.index());
        return Send(times);
    }
    case UserActions::GetLastMessage:
        for (Frame& frame : m_answer) Send(frame);
        return;
    default: break;
    }
    if (m_boss) return ReceiveInBossBattle(intent);
    if (intent.index() > m_index || m_answer.empty()) {
        m_answer = AnswerTo(intent);
        m_index = intent.index();
        for (Frame& frame : m_answer) frame.data.set_index(m_index);
    }
    for (Frame& frame : m_answer) Send(frame); // once more, if that is what the game has missed
    if (m_match->IsOver()) Finish();
}

std::vector<Frame> BattleSocket::AnswerTo(const BattleActionData& intent)
{
    const auto type = UserActions(intent.type());
    if (type >= UserActions::DebugFillAbilityMeter && type <= UserActions::DebugNextActionNREInClient) return {Frame(type)}; // no cheating
    try {
        return m_match->Answer(type, intent.data());
    } catch (const std::exception& error) {
        m_complain(std::string("The battle has failed: ") + error.what() + " after " + m_match->ToText());
        return {Frame(UserActions::ServerException)};
    }
}

void BattleSocket::Send(Frame& frame)
{
    const auto now = int32_t(NowSeconds());
    frame.data.set_lastactiontime(now);
    frame.data.set_timeleft(now + m_idleSeconds);
    if (m_match) CloseWhenIdle();
    if (const Value battle = RecordOf(m_id)) battle.Set("used_helps", Played().helps);
    const auto send = [to = m_socket, bytes = frame.data.SerializeAsString()] {
        if (const std::shared_ptr<Socket> socket = to.lock()) socket->Send(Socket::Kind::Binary, bytes);
    };
    if (Arrives(frame.data, send)) send();
}

// The server speaks up by itself: such a frame is always played.
void BattleSocket::EndInTime(const std::string& id)
{
    if (id != m_id || m_isFinished) return;
    Frame end = std::move(m_match->Answer(UserActions::BattleTimeout, "").back());
    end.data.set_type(int(UserActions::ServerSendAction));
    Send(end);
    Finish();
}

// Who leaves the ring for as long as the last frame has told him has lost.
void BattleSocket::CloseWhenIdle()
{
    m_after(m_idleSeconds * 1000, [this, id = m_id, sent = ++m_sentFrames] {
        if (id != m_id || m_isFinished || sent != m_sentFrames) return;
        m_match->Answer(UserActions::Quit, "");
        m_hasLeft = true;
        Finish();
        if (const std::shared_ptr<Socket> socket = m_socket.lock()) socket->Close(1000, "server kick out");
    });
}

// ---- Against a boss

int64_t Now()
{
    if (!Clock::IsStepped()) return NowSeconds();
    return Clock::DeviceMicroseconds() / 1000000 + HoursAhead() * 3600ll;
}

void BattleSocket::OpenBossBattle(const std::string& id)
{
    const Value battle = MapIn(m_player, "battle");
    const std::string boss = battle && battle.Contains("boss") ? battle["boss"].Text() : "";
    m_idleSeconds = m_next.idleSeconds;
    m_untilCut = m_next.cut;
    m_boss.emplace(m_content, WhatTheGameSaid(m_player).Map(), m_player["id"].Text(), boss, std::exchange(m_next, {}), Now());
    m_first = m_boss->Begin();
    Send(m_first);
    TickBossBattle(id);
}

void BattleSocket::TickBossBattle(const std::string& id)
{
    m_after(1000, [this, id] {
        if (id != m_id || m_isFinished) return;
        if (const std::shared_ptr<Socket> socket = m_socket.lock(); socket && m_untilCut > 0 && --m_untilCut == 0) socket->FallSilent();
        Say(m_boss->Tick(Now()));
        TickBossBattle(id);
    });
}

// What the game tells of its own readiness has no place in the order of intents.
void BattleSocket::ReceiveInBossBattle(const BattleActionData& intent)
{
    const auto type = UserActions(intent.type());
    if (!m_boss->IsOver() && (type == UserActions::GiveUpBossBattle || type == UserActions::Quit)) {
        if (m_boss->User().health > 0) m_player["battle"].Set("is_deserted", true); // his mates remember that
        m_hasLeft = type == UserActions::GiveUpBossBattle;                          // the other one leads to the results
    }
    const bool isOrdered =
        type != UserActions::UpdateSetupScreenInfo && type != UserActions::FinishedIntroAnim && type != UserActions::SetBossActionEnded;
    if (m_boss->IsOver()) { // who still wants something has missed the end
        m_index = std::max(m_index, intent.index());
        return isOrdered ? Say(m_answer) : void();
    }
    if (!isOrdered) return Say(m_boss->Answer(type, intent.data(), Now()));
    if (intent.index() > m_index || m_answer.empty()) {
        m_index = intent.index();
        m_answer = m_boss->Answer(type, intent.data(), Now());
    }
    Say(m_answer);
}

void BattleSocket::Say(std::vector<Frame> frames)
{
    for (Frame& frame : frames) {
        frame.data.set_index(m_index);
        Send(frame);
    }
    if (!m_boss->IsOver()) return;
    m_answer = std::move(frames); // for a game that misses the end
    Finish();
}

// ---- The end

Value ResultOf(const Match& match)
{
    ValueList superstars;
    for (const Fighter& fighter : match.sides[kUser].fighters)
        superstars.push_back(ValueMap{{"ID", fighter.id}, {"CurrentHP", fighter.OwnHealth()}, {"FullHP", fighter.ownMaximum}});
    ValueList foes, health; // the share of health that each has left, and how much that is
    for (const Fighter& fighter : match.sides[kOpponent].fighters) {
        foes.push_back(double(fighter.health) / std::max(1, fighter.maximum));
        health.push_back(fighter.OwnHealth());
    }
    return ValueMap{{"victory", match.Winner() == kUser}, {"stars", match.Stars()}, {"score", match.ScoreWithMentors()},
        {"score_of_mentors", match.ScoreWithMentors() - match.score}, {"loot_gems", match.sides[kUser].lootGems},
        {"fours", match.sides[kUser].fours}, {"fives", match.sides[kUser].fives}, {"has_advantage", int(match.AdvantageOf(kUser) > 0)},
        {"superstars", superstars}, {"foes", foes}, {"foes_health", health}};
}

Value BattleSocket::RecordOf(const std::string& id) const
{
    const Value battle = MapIn(m_player, "battle");
    return battle && id.ends_with("/" + battle["id"].Text()) ? battle : Value();
}

void BattleSocket::Finish()
{
    if (std::exchange(m_isFinished, true)) return;
    if (!RecordOf(m_id)) return;
    const Value result = ResultOf(Played());
    if (m_hasLeft) result.Set("has_left", true);
    m_player.Set("battle_result", result);
    if (onEnd) onEnd(Played().ToText());
    if (onResult) onResult();
}

} // namespace BattleServer
