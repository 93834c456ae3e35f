/*
 * Declares the calls for missions, leagues, daily claims and mail, all returning UnsentRequest and
 * taking an optional callback. Missions are fetched as a group and then claimed, dumped or rushed
 * by id. Mail follows the same pattern, with reading, flagging and deleting by mail id and reward
 * claims by a list of ids.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Missions, leagues, daily claims and mail.
namespace Multiplayer {
// forceRenew has no default, so each caller must decide.
UnsentRequest GetMissions(bool forceRenew, MessageCallback callback = nullptr);                  // answered by GET_MISSIONS
UnsentRequest ClaimMission(const std::string& missionId, MessageCallback callback = nullptr);    // answered by CLAIM_MISSION
// Still takes a mission id and shares the answer CLAIM_MISSION with ClaimMission, so that name
// alone doesn't tell which of the two was called.
UnsentRequest ClaimMissionAll(const std::string& missionId, MessageCallback callback = nullptr); // answered by CLAIM_MISSION
UnsentRequest DumpMission(const std::string& missionId, MessageCallback callback = nullptr);     // answered by DUMP_MISSION
UnsentRequest RushMission(const std::string& missionId, MessageCallback callback = nullptr);     // answered by RUSH_MISSION
UnsentRequest ClaimMissionGrabBag(MessageCallback callback = nullptr);                           // answered by CLAIM_MISSION_GRAB_BAG
UnsentRequest GetPlayerLeague(int localLastUpdateTime, MessageCallback callback = nullptr);
UnsentRequest ClaimDailyMissionR42(const std::string& missionId, MessageCallback callback = nullptr); // answered by CLAIM_DAILY_MISSION
UnsentRequest ClaimDailyMilestone(int milestoneIdx, MessageCallback callback = nullptr);              // answered by CLAIM_DAILY_MILESTONE
UnsentRequest ClaimObjectiveReward(const std::string& id, MessageCallback callback = nullptr);        // answered by CLAIM_OBJECTIVE_REWARD
// Both flags follow the callback. Claiming milestone 3 as premium without a handler therefore
// reads (3, nullptr, true), with isClaimAll left false.
UnsentRequest ClaimLaurelMileStoneReward(
    int milestone, MessageCallback callback = nullptr, bool isPremium = false, bool isClaimAll = false);
UnsentRequest ClaimRetroactiveReward(MessageCallback callback = nullptr);
UnsentRequest GetMailsUnreadCount(const std::string& listMailbox, MessageCallback callback = nullptr);
UnsentRequest GetMail(const std::string& mailId, MessageCallback callback = nullptr);
// The overload is picked by the arguments: GetMail("m1") asks for one mail by id, while
// GetMail("inbox", "m1", 0, 20) asks for part of a mailbox.
UnsentRequest GetMail(
    const std::string& mailbox, const std::string& prevMailId, int64_t date, int count, MessageCallback callback = nullptr);
UnsentRequest GetMailR37(const std::string& mailbox, int64_t date, int count, MessageCallback callback = nullptr); // answered by GET_MAIL
UnsentRequest GetMailbox(const std::string& mailbox, MessageCallback callback = nullptr);
UnsentRequest ReadMail(const std::string& mailId, MessageCallback callback = nullptr);
UnsentRequest FlagMail(const std::string& mailId, bool enable, MessageCallback callback = nullptr);
UnsentRequest DeleteMail(const std::string& mailId, MessageCallback callback = nullptr); // answered by DELETE_MAIL_URL
UnsentRequest DeleteMail(const List<std::string>& mailIds, MessageCallback callback = nullptr);
// answered by CLAIM_MAIL_REWARDS
UnsentRequest ClaimMailRewards(const List<std::string>& mailIds, MessageCallback callback = nullptr, int allowDelete = 0);
// answered by SELL_MAIL_BELT_RUNE_REWARDS
UnsentRequest SellMailBeltRuneRewards(const List<std::string>& mailIds, MessageCallback callback = nullptr);
UnsentRequest SendUserMail(const std::string& dst, const std::string& subject, const std::string& body, const std::string& extra,
    MessageCallback callback = nullptr);
// Has the same parameter types as SendUserMail, so only a different function name can separate a
// recipient's name from dst.
UnsentRequest SendUserMailByName(const std::string& dstName, const std::string& subject, const std::string& body, const std::string& extra,
    MessageCallback callback = nullptr);
}
