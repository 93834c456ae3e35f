#pragma once
#include "social/ChatChannel.h"

// The chat of all who play in one language, spread over some channels.
class GlobalChatChannel : public ChatChannel {
public:
    static constexpr const char* CHANNEL_PREFIX = "ChatGlobal";
    static std::string PickChannelName(int shard); // from 1; any other number picks one

    int initialMessageCount() const override;
    int loadMoreMessageCount() const override;

protected:
    void UpdateStackCount(uint32_t time, bool isUser, ChatEntryInfo::EType type, bool isBlocked) override;
    void ConnectHandler(const std::string& result) override;
};
