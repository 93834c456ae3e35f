#pragma once
#include "social/ChatChannel.h"

class AllianceUserData;

// What chats and logs of the player's faction have in common. They show nothing from before he has joined, and some of them tell
// who would like to.
class FactionChannel : public ChatChannel {
public:
    int initialMessageCount() const override;
    int loadMoreMessageCount() const override;

    static Ptr<AllianceUserData> GetOwnMember(); // the player as one of his faction's members; none outside of one
    static bool MayAcceptMembers();
    // Whether a request to join was accepted, rejected or revoked after this entry.
    bool ContainsRequestAcceptedOrRejectedOrRevoked(const ChatEntryInfo& entry) const;
    int CountOpenJoinRequests() const; // which the player may answer

protected:
    bool AddChatEntry(const Ptr<ChatEntryInfo>& entry) override;
    virtual bool IsOwnJoining(const ChatEntryInfo& entry) const; // the line that tells the faction of the player
};
