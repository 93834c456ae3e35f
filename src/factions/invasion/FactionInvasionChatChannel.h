#pragma once
#include "social/FactionChannel.h"

// What the members of a team say to each other during an invasion.
class FactionInvasionChatChannel : public FactionChannel {
public:
    void Subscribe(const std::string& invasionTeamId) override; // team, invasion and season in one
    void Unsubscribe() override;
    void AddNote(const char* key);                                                 // a line that only the player sees
    static std::string OpponentWrestlersNameStrings(const List<std::string>& ids); // "Ann and Bob"

protected:
    Ptr<ChatEntryInfo> ProcessDeserializedMessage(const Value& message) override;
    bool AddChatEntry(const Ptr<ChatEntryInfo>& entry) override;
    bool IsOwnJoining(const ChatEntryInfo& entry) const override;
    void UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType type, bool isBlocked) override;
};
