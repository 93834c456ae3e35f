#pragma once
#include "events/hubs/EventBase_R46.h"
#include "events/hubs/HubSection.h"

class FactionFeudData;

ENUM(DisplayMode, COMING_SOON = 0, STARTING_SOON, LIVE, SEARCHING, IN_PROGRESS, OVER) // where a feud stands

// The feud of the player's faction.
class EventsFactionFeudSection : public HubSection {
    COMPONENT(EventsFactionFeudSection, HubSection)
public:
    void Populate();
    static DisplayMode GetDisplayMode();
    void OnFocusScreen() override;

    Ref<SceneObject> factionFeudItemPrefab;
};

class EventsFactionFeudItem : public EventBase_R46 {
    COMPONENT(EventsFactionFeudItem, EventBase_R46)
public:
    void Populate(const FactionFeudData& feud);
    void OnTap();
    void OnFocusScreen() override;

    Callback<> onTurned; // the feud has begun, or is over
    Ref<Text> txtScore;
    Ref<SceneObject> scoreField;
};
