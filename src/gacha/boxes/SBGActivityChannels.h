#pragma once
#include "engine/core/Enum.h"
#include "social/ChatChannel.h"

class InventoryItem;

ENUM(SBGActivityLogDataType, ChasePrizePulled = 2, SBGLevelUp = 4, HighPrizePulled)

// A line in the log of a social box: it has risen, or somebody has drawn a great prize.
class SBGActivityEntryInfo : public ChatEntryInfo {
public:
    bool Equals(const ChatEntryInfo& other) const override;

    int lastSSID = 0;
    std::string textureName, ssID;
    int itemIndex = -1;
    Ptr<InventoryItem> item; // none for a level
    SBGActivityLogDataType activityType{};
};

// What has happened at the open box, for its log.
class SBGActivityLogChannel : public ChatChannel {
public:
    int initialMessageCount() const override;
    int loadMoreMessageCount() const override;

protected:
    Ptr<ChatEntryInfo> ProcessDeserializedMessage(const Value& message) override;
};

// Each draw from the open box, for the ticker and for toasts. It keeps no entries.
class SBGActivityTrackerChannel : public ChatChannel {
protected:
    Ptr<ChatEntryInfo> ProcessDeserializedMessage(const Value& message) override;
};
