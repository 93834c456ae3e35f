#pragma once
#include "data/DataManager.h"
#include "engine/core/Enum.h"

struct PushMessagesFlatBufferDataRaw;

ENUM(NotificationCategory, General = 0, Faction, FF)

// A kind of note, with other words and another link for each range of leagues.
class PushMessageData {
public:
    struct Segment {
        int MinLeague = 0, MaxLeague = 0;
        std::string Deeplink, Loc; // the second is a text key
        int Weight = 0;            // the heaviest are told first
    };
    List<Segment> SegmentsFor(int league) const;

    std::string_view ID;
    std::string Icon;
    bool Enabled = false;
    std::optional<NotificationCategory> Category; // the player's switch for it; without one it never comes
    List<Segment> Segmentation;
    void Populate(const PushMessagesFlatBufferDataRaw& raw);
};

class PushMessageDataManager : public DataManager<PushMessageData> {
    BINARY_TABLE_MANAGER(PushMessageDataManager)
public:
    List<Ptr<PushMessageData>> GetEnabledRows(NotificationCategory category);

    // After these lessons the player is asked whether he wants such notes.
    const Map<std::string, NotificationCategory> TriggerPointToShowPromptDictionary{
        {"NewPlayerDailyMissionR42", NotificationCategory::General}, {"FactionR47_Home", NotificationCategory::Faction},
        {"FactionR23_Arena", NotificationCategory::FF}};
};
