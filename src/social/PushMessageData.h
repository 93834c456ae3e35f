#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

ENUM(NotificationCategory, General = 0, Faction, FF)

// A topic of notifications.
class PushMessageData {
public:
    std::string ID, Icon;
    NotificationCategory Category = NotificationCategory::General;
};

class PushMessageDataManager {
public:
    static PushMessageDataManager& Instance()
    {
        static PushMessageDataManager instance;
        return instance;
    }
    Ptr<PushMessageData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
    List<Ptr<PushMessageData>> GetEnabledRows(NotificationCategory category)
    {
        NOT_BUILT();
        return {};
    }

    Map<std::string, NotificationCategory> TriggerPointToShowPromptDictionary; // by tutorial block
};
