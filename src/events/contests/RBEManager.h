#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"

class CSSManager_R44;
class RBEEventData;
class RBEUser;
struct RBEProgressBarData_UIBattle_R44;

// Contests: events with points, milestones and leaderboards.
class RBEManager : public ZQXSingleton<RBEManager> {
    COMPONENT(RBEManager, ZQXSingleton<RBEManager>)
public:
    void CreateCssManagerInstance();
    void CheckRBEBroadcastingPopup();
    List<std::string> CheckIfAnyRBEJoinable(); // ids
    bool IsRBEUnlocked();
    bool IsVIPLock(const RBEEventData& event) const;               // it is for VIPs, and the player is none
    Ptr<RBEUser> GetRBEUser(std::string_view eventId) const;       // none without progress
    Ptr<RBEUser> GetRBEUserForCSS(std::string_view eventId) const; // also under the id with the player's suffix
    // The results of a battle have shown these points already.
    void RemoveDataRBEFromToastData(const RBEProgressBarData_UIBattle_R44& shown);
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
    List<Ptr<RBEUser>> lastRBEUserData; // one for each event of the player
    List<Ptr<RBEEventData>> lastRBEEvents;
    ValueList dataForToast; // progress that came while away from the front end
};
