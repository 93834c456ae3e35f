#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Missions, leagues, daily claims and mail.
namespace Multiplayer {
Ptr<TFServerOp> GetMissions(bool forceRenew, MessageCallback callback = nullptr);                  // answered by GET_MISSIONS
Ptr<TFServerOp> ClaimMission(const std::string& missionId, MessageCallback callback = nullptr);    // answered by CLAIM_MISSION
Ptr<TFServerOp> ClaimMissionAll(const std::string& missionId, MessageCallback callback = nullptr); // answered by CLAIM_MISSION
Ptr<TFServerOp> DumpMission(const std::string& missionId, MessageCallback callback = nullptr);     // answered by DUMP_MISSION
Ptr<TFServerOp> RushMission(const std::string& missionId, MessageCallback callback = nullptr);     // answered by RUSH_MISSION
Ptr<TFServerOp> ClaimMissionGrabBag(MessageCallback callback = nullptr);                           // answered by CLAIM_MISSION_GRAB_BAG
Ptr<TFServerOp> GetPlayerLeague(int localLastUpdateTime, MessageCallback callback = nullptr);
Ptr<TFServerOp> ClaimDailyMissionR42(const std::string& missionId, MessageCallback callback = nullptr); // answered by CLAIM_DAILY_MISSION
Ptr<TFServerOp> ClaimDailyMilestone(int milestoneIdx, MessageCallback callback = nullptr);              // answered by CLAIM_DAILY_MILESTONE
Ptr<TFServerOp> ClaimObjectiveReward(const std::string& id, MessageCallback callback = nullptr); // answered by CLAIM_OBJECTIVE_REWARD
Ptr<TFServerOp> ClaimLaurelMileStoneReward(
    int milestone, MessageCallback callback = nullptr, bool isPremium = false, bool isClaimAll = false);
Ptr<TFServerOp> ClaimRetroactiveReward(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetMailsUnreadCount(const std::string& listMailbox, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetMail(const std::string& mailId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetMail(
    const std::string& mailbox, const std::string& prevMailId, int64_t date, int count, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetMailR37(const std::string& mailbox, int64_t date, int count, MessageCallback callback = nullptr); // answered by GET_MAIL
Ptr<TFServerOp> GetMailbox(const std::string& mailbox, MessageCallback callback = nullptr);
Ptr<TFServerOp> ReadMail(const std::string& mailId, MessageCallback callback = nullptr);
Ptr<TFServerOp> FlagMail(const std::string& mailId, bool enable, MessageCallback callback = nullptr);
Ptr<TFServerOp> DeleteMail(const std::string& mailId, MessageCallback callback = nullptr); // answered by DELETE_MAIL_URL
Ptr<TFServerOp> DeleteMail(const List<std::string>& mailIds, MessageCallback callback = nullptr);
// answered by CLAIM_MAIL_REWARDS
Ptr<TFServerOp> ClaimMailRewards(const List<std::string>& mailIds, MessageCallback callback = nullptr, int allowDelete = 0);
// answered by SELL_MAIL_BELT_RUNE_REWARDS
Ptr<TFServerOp> SellMailBeltRuneRewards(const List<std::string>& mailIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> SendUserMail(const std::string& dst, const std::string& subject, const std::string& body, const std::string& extra,
    MessageCallback callback = nullptr);
Ptr<TFServerOp> SendUserMailByName(const std::string& dstName, const std::string& subject, const std::string& body,
    const std::string& extra, MessageCallback callback = nullptr);
}
