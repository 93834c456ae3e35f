#pragma once
#include "engine/core/List.h"
#include "factions/home/FactionBadgeType.h"

#include <string>

// Remembers what the player has already seen of one side of the boss event, and sets the marks of the faction's screens. The event's
// manager makes one of each kind while an event runs, and tells it what happens.
class FactionBossBadge_R55 {
public:
    virtual ~FactionBossBadge_R55() = default;

    virtual void Populate(); // for the present event; the first time it reads what it has stored
    virtual void OnParseBossEventData() {}
    virtual void OnParseScoutMissionData() {}
    virtual void OnScoutMissionPhaseStartCallback() {}
    virtual void OnBattleBossPhaseStartCallback() {}
    virtual void OnBattleBossPhaseEndCallback() {}
    virtual void OnEventEndCallback() {}

protected:
    virtual void Load() = 0;
    void LoadOnce() // for whoever asks before the event has come
    {
        if (!loaded) FactionBossBadge_R55::Populate();
    }
    // `tells`: also those who show that something below them is new. Of two marks that change together, the last one does.
    static void SetBadgeState(bool isNew, bool tells, FactionBadgeType badge);
    static void Dispatch();

    std::string currentEventId; // empty: none
    std::string savedEventId;   // to which the memory belongs
    bool loaded = false;
};
