#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"

class CSSManager_R44;
class RBEEventData;
class RBEUser;

// Contests: events with points, milestones and leaderboards.
class RBEManager : public ZQXSingleton<RBEManager> {
    COMPONENT(RBEManager, ZQXSingleton<RBEManager>)
public:
    void CreateCssManagerInstance();
    void CheckRBEBroadcastingPopup();
    List<std::string> CheckIfAnyRBEJoinable(); // ids
    bool IsRBEUnlocked();
    bool IsVIPLock(const RBEEventData& event) const;   // it is for VIPs, and the player is none
    Ptr<RBEUser> GetRBEUser(std::string_view eventId); // none without progress
    void UpdateLeagueTriggerRBE(const Value& events);
    void LoadRBEProgressionFromPlayerPref();
    void FillEmptyProgressionsToPlayerPref();
    void EventEndToast();

    Ptr<CSSManager_R44> cssManager; // made at start-up
    bool requestedGetActiveEvent = false;
    bool isAvoidBroadcasting = false; // the next home skips the check for popups
    bool shouldShowRBEToast = false;
    bool isNewbieRBEAvailable = false;
    std::string lastToastEventId;
    List<Ptr<RBEEventData>> lastRBEEvents;
    ValueList dataForToast; // progress that came while away from the front end
};
