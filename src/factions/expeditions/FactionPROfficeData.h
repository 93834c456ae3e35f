#pragma once
#include "engine/core/Event.h"
#include "factions/expeditions/FactionMissionsData.h"
#include "factions/expeditions/FactionMissionState.h"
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
