#pragma once
#include "social/ChatChannel.h"

// What the members of a faction say to each other during a feud. Each line names the team for which it is.
class FactionFeudChatChannel : public ChatChannel {
public:
    static constexpr const char* FACTION_FEUD_CHANNEL_SUFFIX = "_$FactionFeud";

    int initialMessageCount() const override;
    int loadMoreMessageCount() const override;
    void Subscribe(const std::string& factionId) override;
    void Unsubscribe() override;
    void Clear() override; // forgets what the team of the last brawl has said

protected:
    void UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType type, bool isBlocked) override;
};
