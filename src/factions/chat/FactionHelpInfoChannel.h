#pragma once
#include "social/FactionChannel.h"

// Who has helped the player's superstars.
class FactionHelpInfoChannel : public FactionChannel {
public:
    void Subscribe(const std::string& playerId) override;
    void Unsubscribe() override;

protected:
    Ptr<ChatEntryInfo> ProcessDeserializedMessage(const Value& message) override;
    bool IsOwnJoining(const ChatEntryInfo& entry) const override { return false; }
};
