#pragma once
#include "engine/core/Event.h"

// The server's clock strikes: events begin and end on the hour, and days at midnight. Whoever shows, remembers or has asked for
// something that goes by the time does so again then, so that a game that stands in front of the player tells what a new start would.
//
//     Follow(this, ServerHours::onNewHour, &EventsMenuController::Populate);
//
// After a pause it strikes once, however many hours have passed. A new day comes before its first hour.
class ServerHours {
public:
    static inline Event<> onNewDay, onNewHour;
};
