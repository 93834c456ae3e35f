#pragma once
#include "engine/core/Enum.h"
#include "social/FactionChannel.h"

ENUM(RecruitmentLogDataType, MEMBER_JOIN = 101, MEMBER_LEAVE, MEMBER_ACCEPT = 105, MEMBER_REJECT, MEMBER_KICKED,
    MEMBER_REQUEST_TO_JOIN = 111, MEMBER_REVOKED = 114)

// Somebody has come or gone, or would like to come.
class RecruitmentLogEntryInfo : public ChatEntryInfo {
public:
    using ChatEntryInfo::SetSender;
    using ChatEntryInfo::SetTime;

    std::string byMember; // who has decided
    RecruitmentLogDataType recruitmentType{};
};

// Who comes to the player's faction, and who leaves.
class FactionRecruitmentLogChannel_R47 : public FactionChannel {
public:
    static constexpr const char* CHANNEL_KEY = "ActivitiesTrackedRecruitment";

    void Subscribe(const std::string& factionId) override;
    void Unsubscribe() override;
    int GetRecruitmentLogEntryCount() const { return CountOpenJoinRequests(); }

protected:
    void UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType type, bool isBlocked) override;
    Ptr<ChatEntryInfo> ProcessDeserializedMessage(const Value& message) override;
};
