#include "localserver/battle/BattleSocket.h"

#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/battle/Rules.h"

#include <algorithm>

namespace BattleServer {

static Value WhatTheGameSaid(const Value& player)
{
    const Value* battle = player.Find("battle");
    const Value said = battle && battle->IsMap() ? Json::Parse((*battle)["battle_data"].To<std::string>()) : Value();
    return said.IsMap() ? said : ValueMap{};
}

void BattleSocket::Open(const Request& request, std::shared_ptr<Socket> socket)
{
    m_socket = socket;
    socket->onMessage = [this](const std::string& bytes) { Receive(bytes); };
    const std::string id = request.query["battleid"];
    if (m_match && id == m_id) { // back after a lost connection: the game drops what it has played, and repeats what was lost
        Frame greeting(kFirstFrame);
        greeting.data.set_index(m_index);
        Send(greeting);
        for (Frame& frame : m_answer) Send(frame);
        return;
    }
    m_id = id;
    m_index = 0;
    m_answer.clear();
    m_isFinished = false;
    m_idleSeconds = m_next.idleSeconds;
    m_match.emplace(m_content, WhatTheGameSaid(m_player), std::exchange(m_next, {}));
    m_match->endTime = NowSeconds() + Rules::kTimedSeconds;
    if (m_match->IsTimed()) m_after(Rules::kTimedSeconds * 1000, [this, id] { EndInTime(id); });
    Frame first = m_match->Begin();
    Send(first);
    CloseWhenIdle();
}

void BattleSocket::Receive(const std::string& bytes)
{
    BattleActionData intent;
    if (!m_match || !intent.ParseFromString(bytes)) return;
    ++m_signsOfLife;
    switch (UserActions(intent.type())) {
    case UserActions::OnAppPause:
    case UserActions::OnAppFocus:
    case UserActions::PlayerDisconnected: return; // told, not asked
    case UserActions::ExtendIdleTime: {
        Frame times(UserActions::ExtendIdleTime);
        times.data.set_index(intent.index());
        return Send(times);
    }
    default: break;
    }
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
    if (const std::shared_ptr<Socket> socket = m_socket.lock()) socket->Send(Socket::Kind::Binary, frame.data.SerializeAsString());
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

// Who leaves the ring for too long has lost.
void BattleSocket::CloseWhenIdle()
{
    m_after(m_idleSeconds * 1000, [this, id = m_id, seen = m_signsOfLife] {
        if (id != m_id || m_isFinished) return;
        if (seen != m_signsOfLife) return CloseWhenIdle();
        m_match->Answer(UserActions::Quit, "");
        Finish();
        if (const std::shared_ptr<Socket> socket = m_socket.lock()) socket->Close(1000, "server kick out");
    });
}

// The result waits for the request that asks for it.
void BattleSocket::Finish()
{
    if (std::exchange(m_isFinished, true)) return;
    ValueList superstars;
    for (const Fighter& fighter : m_match->sides[kUser].fighters)
        superstars.push_back(ValueMap{{"ID", fighter.id}, {"CurrentHP", fighter.OwnHealth()}});
    m_player.Set("battle_result", ValueMap{{"victory", m_match->Winner() == kUser}, {"stars", m_match->Stars()},
                                      {"loot_gems", m_match->sides[kUser].lootGems}, {"superstars", superstars}});
    if (onEnd) onEnd(m_match->ToText());
}

} // namespace BattleServer
