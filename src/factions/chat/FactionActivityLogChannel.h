#pragma once
#include "engine/core/Enum.h"
#include "social/FactionChannel.h"

ENUM(ActivityLogDataType, FactionCreate = 1, FactionLeaderChanged, FactionLevelUp, FactionTierup, FactionRecuirementTypeChanged,
    MemberIsPromoted = 103, MemberIsDemoted, MEMBER_SS_EVOLVE = 112, MEMBER_SS_LOOT_PULL, LockboxStarted = 301, LockboxReachedNewTier,
    LockboxRewardReady)

// A line of the logs that tell what happens in a faction and who helped whom.
class ActivityEntryInfo : public ChatEntryInfo {
public:
    using ChatEntryInfo::SetTime;

    int lastSSID = 0;    // the side on which older tiles show it: 0 is the left
    std::string sprSSID; // a superstar's portrait
    std::string role, memberName, byMember;
    ActivityLogDataType activityType{};
};

// What happens in the player's faction.
class FactionActivityLogChannel : public FactionChannel {
public:
    void Subscribe(const std::string& factionId) override;
    void Unsubscribe() override;

protected:
    Ptr<ChatEntryInfo> ProcessDeserializedMessage(const Value& message) override;
};
