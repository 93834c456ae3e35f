#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "factions/expeditions/FactionMissionsData.h"
#include "factions/expeditions/FactionMissionState.h"
#include "superstars/Forward.h"

class Value;

// The outings on which a faction's superstars go together: four places, each with one mission. The server owns them; between its
// messages the game moves them on by its own clock.

// A place, its mission, and who of the player's superstars is on it. It has no timer: whoever shows its time calls OnTimeCountEnd.
class FactionMissionResponseData : public Shared {
public:
    bool IsFrozen() const { return State == FactionMissionState::Journey && !ListSS.empty(); } // nobody joins or leaves any more
    int SecondsLeft() const;                                                                   // of the countdown; below 0 when it is over
    Ptr<FactionMissionsData> missionData() const;                                              // none for a locked place
    std::string GetMemberText() const;                                                         // "1/3", by colour whether that is enough

    void LoadFromDict(const Value& record);
    void SetLockedData();
    void SetTutorialMission();                                                // the first one, without the server
    void SetTutorialMissionJoined(const List<Ptr<WrestlerItem>>& superstars); // the same
    void ChangeListSS(const List<std::string>& superstars);                   // once the server has taken them
    void ChangeMissionTimeAndState(FactionMissionState state, int secondsLeft);
    void OnTimeCountEnd(); // does nothing while there is time left: several screens may show the same countdown
    void SkipTime();       // as if it had come to its end

    int ID = -1;  // of the mission
    int slot = 1; // from 1
    FactionMissionState State = FactionMissionState::Locked;
    DateTime TimeEnd; // by the server's clock
    int TimeLeft = 0; // seconds that an interrupted preparation still takes
    List<std::string> ListSS;
    List<int> ListBO; // ids of its bonus objectives
    bool enable_bo = true;
    int TotalPaticipants = 0; // members of the faction
    int UnlockAtLevel = 0;    // of the faction, for a locked place
    Event<> OnChangeChangeData, OnChangeMission, OnMissionComplete;

private:
    void SetSecondsLeft(int seconds);
    void ChangeMissionMemberAmount(bool isAdd);
    void GoToNextState();
};

class FactionPROfficeData {
public:
    static constexpr int MAX_SLOT = 4;
    FactionPROfficeData();
    // Without `mayTeach` it shows what the server says even to those who haven't finished the lessons about outings.
    void LoadFromDict(const Value& office, bool mayTeach);
    static void ShowMissionCompletePopup();
    static bool IsToBeTaught(); // the player still learns about outings, with a first one of his own

    List<Ptr<FactionMissionResponseData>> ListFactionMissionData;
};
