#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Missions, leagues, daily claims and mail.
namespace Multiplayer {
UnsentRequest GetMissions(bool forceRenew, MessageCallback callback = nullptr);
UnsentRequest ClaimMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimMissionAll(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest DumpMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest RushMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimMissionGrabBag(MessageCallback callback = nullptr);
UnsentRequest GetPlayerLeague(int localLastUpdateTime, MessageCallback callback = nullptr);
UnsentRequest ClaimDailyMissionR42(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimDailyMilestone(int milestoneIdx, MessageCallback callback = nullptr);
UnsentRequest ClaimObjectiveReward(const std::string& id, MessageCallback callback = nullptr);
UnsentRequest ClaimLaurelMileStoneReward(
    int milestone, MessageCallback callback = nullptr, bool isPremium = false, bool isClaimAll = false);
UnsentRequest ClaimRetroactiveReward(MessageCallback callback = nullptr);
UnsentRequest GetMailsUnreadCount(const std::string& listMailbox, MessageCallback callback = nullptr);
UnsentRequest GetMail(const std::string& mailId, MessageCallback callback = nullptr);
UnsentRequest GetMail(
    const std::string& mailbox, const std::string& prevMailId, int64_t date, int count, MessageCallback callback = nullptr);
UnsentRequest GetMailR37(const std::string& mailbox, int64_t date, int count, MessageCallback callback = nullptr);
UnsentRequest GetMailbox(const std::string& mailbox, MessageCallback callback = nullptr);
UnsentRequest ReadMail(const std::string& mailId, MessageCallback callback = nullptr);
UnsentRequest FlagMail(const std::string& mailId, bool enable, MessageCallback callback = nullptr);
UnsentRequest DeleteMail(const std::string& mailId, MessageCallback callback = nullptr);
UnsentRequest DeleteMail(const List<std::string>& mailIds, MessageCallback callback = nullptr);
UnsentRequest ClaimMailRewards(const List<std::string>& mailIds, MessageCallback callback = nullptr, int allowDelete = 0);
UnsentRequest SellMailBeltRuneRewards(const List<std::string>& mailIds, MessageCallback callback = nullptr);
UnsentRequest SendUserMail(const std::string& dst, const std::string& subject, const std::string& body, const std::string& extra,
    MessageCallback callback = nullptr);
UnsentRequest SendUserMailByName(const std::string& dstName, const std::string& subject, const std::string& body, const std::string& extra,
    MessageCallback callback = nullptr);
}
