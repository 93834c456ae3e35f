#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

// A message of a chat, or a line of a log. Some features derive their own.
class ChatEntryInfo : public Shared {
public:
    ENUM_IN_CLASS(EType, Chat = 0, AllianceHelp, AllianceHelpRemove, System, Request, RequestAccepted, RequestRejected, RequestRevoked,
        Management, MOTD, MileStone_RosterSize, MileStone_PVE, MileStone_FC, FactionFeud_Chat, FactionFeud_Starting, FactionFeud_Started,
        FactionFeud_BrawlSummary, FactionFeud_Ending, FactionFeud_Ended, TrainerBuilds, TrainerBuilds_v2, AllianceHelpUpdate,
        ActivityLog_Positive, ActivityLog_Negative, ActivityLog_Default, ActivityLog_DefaultWithItem, SBG_ActivityLog, Recruitment_Log,
        Recruitment_Request, Recruitment_RequestAccepted, Recruitment_RequestRejected, Recruitment_RequestRevoked)
    ENUM_IN_CLASS(PolarityType, Neutral = 0, Positive, Negative)

    ChatEntryInfo(); // written now
    virtual ~ChatEntryInfo() = default;

    std::string Serialize() const; // as JSON that every client reads
    virtual void Deserialize(const Value& message);
    virtual bool Equals(const ChatEntryInfo& other) const; // the same message, however often it comes
    std::string GetMessageWithPlayerBlocking() const;
    std::string GetTimeAgo() const { return GetTimeAgo(TimeOfSubmission); }
    static std::string GetTimeAgo(const DateTime& time);
    // What the system says when somebody has joined a faction.
    static std::string GetJoinedMessage(const std::string& member, const std::string& faction);

    std::string UDID, UserName; // of the sender
    std::string Message;
    std::string TargetAlliance; // the name of the faction that a line of the system speaks of
    std::string TeamID;         // for whose members it is
    bool isUser = false;        // the player wrote it
    std::string portrait;
    DateTime TimeOfSubmission; // UTC
    int64_t TimestampSubmissionMS = 0;
    int64_t timeToken = 0; // the service's, of what was said before; 0 for what is said now
    EType Type = EType::Chat;
    PolarityType Polarity = PolarityType::Neutral;

protected:
    virtual void AddFields(ValueMap& message) const {} // what a kind sends beside the common ones
    void SetSender(const std::string& playerId, const std::string& name);
    void SetTime(int64_t milliseconds); // since 1970
};

// Whether somebody has asked to join a faction, and whether that has been settled: such entries come in two kinds of channels.
bool IsJoinRequest(ChatEntryInfo::EType type);
bool EndsJoinRequest(ChatEntryInfo::EType type);
