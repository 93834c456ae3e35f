#pragma once
#include "battle/session/Match.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

#include <optional>

// Start and end of battles.
namespace Multiplayer {
UnsentRequest StartMatch(const MatchStart& match, MessageCallback callback = nullptr);
UnsentRequest EndMatch(const MatchEnd& match, MessageCallback callback = nullptr);
UnsentRequest GetMatchResults(const std::string& battleId, MessageCallback callback = nullptr);
UnsentRequest GetBossMatchResult(const std::string& battleId, MessageCallback callback = nullptr);
UnsentRequest Resurrect(const std::string& wrestlerId, int resurrectCount, const std::string& battleId,
    const std::optional<std::string>& stageId, MessageCallback callback = nullptr);
UnsentRequest ResurrectBossBattle(const std::string& wrestlerId, const std::string& battleId, const std::optional<std::string>& stageId,
    MessageCallback callback = nullptr);
// For what is paid during a battle: a reply that comes after the results knows less than they do, since they have given it back.
void CheckPurse(bool success, const Value& reply);
}
