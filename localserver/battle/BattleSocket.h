#pragma once
#include "engine/core/Value.h"
#include "localserver/battle/BossBattle.h"
#include "localserver/Transport.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class SampleContent;

namespace BattleServer {

// The players' time runs on the server's clock. In tests the game steps through time, and the server goes along.
int64_t Now();

// What a finished match leaves for whoever pays it.
Value ResultOf(const Match& match);

// The connection over which a battle is played. One battle at a time.
class BattleSocket {
public:
    using After = std::function<void(int milliseconds, std::function<void()> work)>;
    using Log = std::function<void(const std::string&)>;

    BattleSocket(const SampleContent& content, const Value& player, After after, Log complain)
        : m_content(content), m_player(player), m_after(std::move(after)), m_complain(std::move(complain))
    {
    }
    void Open(const Request& request, std::shared_ptr<Socket> socket);
    void SetUpNext(const std::string& json) { m_next = BattleSetup::Read(json); }

    Log onEnd;                      // gets the line that brings a finished match back
    std::function<void()> onResult; // the player's record has it

private:
    void Receive(const std::string& bytes);
    void Take(const BattleActionData& intent);
    bool Arrives(const BattleActionData& message, std::function<void()> later);
    std::vector<Frame> AnswerTo(const BattleActionData& intent);
    void Send(Frame& frame);
    void EndInTime(const std::string& id);
    void CloseWhenIdle();
    void Finish();
    void OpenBossBattle(const std::string& id);
    void ReceiveInBossBattle(const BattleActionData& intent);
    void TickBossBattle(const std::string& id);
    void Say(std::vector<Frame> frames);
    Value RecordOf(const std::string& id) const; // the player's, of that battle; null once he has left it and begun another
    const Match& Played() const { return m_boss ? m_boss->Played() : *m_match; }

    const SampleContent& m_content;
    Value m_player;
    After m_after;
    Log m_complain;
    std::weak_ptr<Socket> m_socket;
    std::string m_id;
    BattleSetup m_next;
    std::optional<Match> m_match;
    std::optional<BossBattle> m_boss; // or this
    Frame m_first{kFirstFrame};
    int m_index = 0;             // of the last intent that was answered
    std::vector<Frame> m_answer; // to it
    int m_sentFrames = 0, m_idleSeconds = 0;
    int m_untilCut = 0;                         // seconds until the connection of a boss battle breaks, if it does
    int m_messages = 0, m_lost = 0, m_late = 0; // counted from 1
    bool m_isFinished = false, m_hasLeft = false;
};

} // namespace BattleServer
