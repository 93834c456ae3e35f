#pragma once
#include "social/AllianceHelpChat.h"
#include "social/FactionChannel.h"

// The chat of the player's faction, in which members also ask for help with injured superstars.
//
//     if (const Ptr<FactionChatChannel> chat = FactionChatChannel::Find()) isAsked = chat->HasPendingHelpRequest(id);
class FactionChatChannel : public FactionChannel {
public:
    static Ptr<FactionChatChannel> Find(); // the game's own; none before the start
    static bool IsSubscribed();            // the player has a faction, and its channel is open
    static bool IsHelpRequested(const std::string& superstarId);

    // The kind of entry that a message is. Those of the system ask for the faction anew.
    static Ptr<ChatEntryInfo> ReadEntry(const Value& message);

    void Subscribe(const std::string& factionId) override;
    void Unsubscribe() override;

    // What the servers tell of calls for help. Help may come before its call.
    bool AddAllianceHelp(const Ptr<AllianceHelpChat>& call);
    bool AddAllianceUpdate(const Ptr<AllianceHelpUpdate>& update);
    bool AddAllianceHelpRemove(const Ptr<AllianceHelpRemove>& removal);
    Event<const Ptr<AllianceHelpChat>&> OnAllianceHelpUpdate; // somebody has helped, or nobody needs to

    // Tells everybody who trains a superstar: its long id, and "long id:talent," for each trainer.
    void ShareTrainers(const std::string& superstarId, const std::string& trainers);

    bool HasPendingHelpRequest(const std::string& superstarId) const; // of the player
    int GetActiveHelpEntryCount() const;                              // those whom the player can help or let in

    static inline bool requestingHelp = false; // until the player's own request comes back on the channel

protected:
    void UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType type, bool isBlocked) override;
    Ptr<ChatEntryInfo> ProcessDeserializedMessage(const Value& message) override { return ReadEntry(message); }
    bool AddChatEntry(const Ptr<ChatEntryInfo>& entry) override;
    bool IsOwnJoining(const ChatEntryInfo& entry) const override;

private:
    bool AddRecord(const Ptr<AllianceHelpEntry>& record);
    Ptr<AllianceHelpChat> FindHelp(const AllianceHelpEntry& about) const;
    void ShowHelpCount() const;
};
