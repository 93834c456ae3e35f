#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"

class AllianceData;
class AllianceUserData;

// The player's faction.
class AllianceManager : public Singleton<AllianceManager> {
    COMPONENT(AllianceManager, Singleton<AllianceManager>)
public:
    bool HasJoinedFaction() const;
    static bool IsInFaction() { return HasInstance() && Instance()->HasJoinedFaction(); }
    Ptr<AllianceUserData> GetAllianceUserData(std::string_view playerId) const; // none for who is no member
    void CleanupAllianceUserData();
    void UpdateHealRequestData(Callback<> done = nullptr);
    static float PlayerFactionUpdateCycle(); // seconds for which a member counts as online

    Ptr<AllianceData> PlayerAlliance;
    bool ForceUpdate = false; // asks for the faction again at the next update
    bool SentGetPlayerFaction = false;
    bool PlayerAllianceLoaded = false;
};
