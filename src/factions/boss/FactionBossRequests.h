#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The boss that a faction fights together.
namespace Multiplayer {
UnsentRequest GetActiveFactionBossEvent(MessageCallback callback = nullptr);
UnsentRequest GetFactionBossData(MessageCallback callback = nullptr);
UnsentRequest SetFactionBossLineup(const List<std::string>& wrestlerIDs, const std::string& eventId, MessageCallback callback = nullptr);
UnsentRequest GetScoutMissionData(MessageCallback callback = nullptr);
UnsentRequest SetScoutMissionSS(const std::string& ssId, MessageCallback callback = nullptr);
UnsentRequest GetScoutMissionParticipant(int msIdx, MessageCallback callback = nullptr);
UnsentRequest GetFactionBossLeaderboard(const std::string& bossEventId, MessageCallback callback = nullptr);
UnsentRequest GetFactionBossBoostReward(MessageCallback callback = nullptr);
UnsentRequest GetFactionBossQoL(const std::string& eventId, MessageCallback callback = nullptr);
}
