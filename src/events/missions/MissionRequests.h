#pragma once
#include "net/TFServerOp.h"

// Odd jobs.
namespace Multiplayer {
UnsentRequest GetMissions(bool forceRenew, MessageCallback callback = nullptr);
UnsentRequest ClaimMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimMissionAll(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest DumpMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest RushMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimMissionGrabBag(MessageCallback callback = nullptr);
}
