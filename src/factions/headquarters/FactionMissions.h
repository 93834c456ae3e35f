#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "factions/headquarters/FactionMissionsData.h"
#include "factions/headquarters/FactionMissionState.h"
#include "superstars/Forward.h"

// The outings on which a faction's superstars go together: four places, each with one mission.

// A place, its mission, and who of the player's superstars is on it.
class FactionMissionResponseData : public Shared {
public:
    bool IsFrozen() const { return State == FactionMissionState::Journey && !ListSS.empty(); } // nobody joins or leaves any more
    void ChangeListSS(const List<std::string>& superstars);
    void SetTutorialMissionJoined(const List<Ptr<WrestlerItem>>& superstars); // without the server

    int ID = -1;  // of the mission
    int slot = 1; // from 1
    FactionMissionState State = FactionMissionState::Locked;
    List<std::string> ListSS;
    List<int> ListBO; // ids of its bonus objectives
    int TotalPaticipants = 0;
    Event<> OnChangeChangeData, OnChangeMission, OnMissionComplete;
};

class FactionPROfficeData {
public:
    static constexpr int MAX_SLOT = 4;
    FactionPROfficeData();
    void ShowMissionCompletePopup();

    List<Ptr<FactionMissionResponseData>> ListFactionMissionData;
};

// What a mission pays more for, in tiers: superstars of an era, or much talent.
class BonusObjectiveTiers {
public:
    List<Ptr<WrestlerItem>> GetAutorFillWrestlers(const List<Ptr<WrestlerItem>>& pool) const; // the best choice for it
    int GetTier(const List<Ptr<WrestlerItem>>& superstars) const;                             // from 1; 0: none

    List<int> TierRequirements; // by tier
};

class FactionMissionBonusObjectiveManager {
public:
    static Ptr<BonusObjectiveTiers> GetBo(int id); // may be none
};

// The bar that shows how far a selection gets in one of them.
class FactionMissionBonusObjectiveScript : public Component {
    COMPONENT(FactionMissionBonusObjectiveScript, Component)
public:
    void Init(int objective, const List<std::string>& superstars, const Ptr<FactionMissionResponseData>& mission);
    void OnChangeListSS(const List<std::string>& superstars, bool isFirstFill);
};
