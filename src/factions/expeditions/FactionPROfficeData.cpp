#include "factions/expeditions/FactionPROfficeData.h"

#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "factions/expeditions/FactionBonusObjectivePoolData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionTiersData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/Tell.h"

using enum FactionMissionState;

// ---- Time and members

int FactionMissionResponseData::SecondsLeft() const
{
    return State == Interrupted ? TimeLeft : int(FactionR23Util::GetTimeLeft(TimeEnd)); // what has passed wraps to below 0
}
void FactionMissionResponseData::SetSecondsLeft(int seconds) { TimeEnd = TFUtils::ServerTimeUtc().AddSeconds(seconds); }

Ptr<FactionMissionsData> FactionMissionResponseData::missionData() const { return FactionMissionsData::Find(ID); }

std::string FactionMissionResponseData::GetMemberText() const
{
    const Ptr<FactionMissionsData> mission = missionData();
    const int needed = mission ? mission->LaunchRequirement : 0;
    return Format("<color={0}>{1}</color>/{2}", TotalPaticipants < needed ? "red" : "green", TotalPaticipants, needed);
}

// ---- What the server says

void FactionMissionResponseData::LoadFromDict(const Value& record)
{
    const int id = TFUtils::LoadInt(record, record.Contains("id") ? "id" : "mission_id", -1), state = TFUtils::LoadInt(record, "state", 0),
              seconds = TFUtils::LoadInt(record, "time_left", 0), members = TFUtils::LoadInt(record, "member_count", 0);
    List<std::string> superstars = TFUtils::TryLoadList<std::string>(record, "ss_ids").value_or(List<std::string>());
    for (std::string& each : superstars) each = WrestlerMappingLTSDataManager::Instance().GetShortKey(each);
    const List<int> objectives = TFUtils::TryLoadList<int>(record, "bo_ids").value_or(List<int>());
    enable_bo = TFUtils::LoadInt(record, "enable_bo", 1) != 0;

    const bool isOther = std::exchange(ID, id) != id;
    State = state < int(Locked) || state > int(Returned) ? Locked : FactionMissionState(state);
    TimeLeft = seconds;
    SetSecondsLeft(seconds);
    TotalPaticipants = members;
    ListSS = superstars;
    ListBO = objectives;
    if (State == Returned) OnMissionComplete();
    if (isOther) OnChangeMission();
    OnChangeChangeData();
}

void FactionMissionResponseData::SetLockedData()
{
    const bool wasOpen = std::exchange(State, Locked) != Locked;
    ID = -1;
    TotalPaticipants = 0;
    TimeEnd = TFUtils::EPOCH;
    ListSS.clear();
    ListBO.clear();
    int lowest = 0;
    for (const Ptr<FactionTiersData>& tier : FactionTiersDataManager::Instance().GetDatabase())
        if (tier->MissionSlots >= slot && (lowest == 0 || tier->LevelUnlock < lowest)) lowest = tier->LevelUnlock;
    UnlockAtLevel = lowest;
    if (wasOpen) OnChangeChangeData();
}

// ---- The first one

void FactionMissionResponseData::SetTutorialMission()
{
    const Ptr<FactionMissionsData> mission = FactionMissionsDataManager::Instance().GetTutorialMissionData();
    ID = mission ? TFUtils::GetIntValue(mission->ID) : -1;
    State = Idle;
    TimeLeft = -1;
    TotalPaticipants = 0;
    ListSS.clear();
    ListBO.clear();
    for (const Ptr<FactionBonusObjectivePoolData>& each : FactionBonusObjectivePoolDataManager::Instance().GetTutorialBonusObjective())
        if (ListBO.size() < 2) ListBO.Add(TFUtils::GetIntValue(each->ID));
    OnChangeChangeData();
}

void FactionMissionResponseData::SetTutorialMissionJoined(const List<Ptr<WrestlerItem>>& superstars)
{
    for (const Ptr<WrestlerItem>& superstar : superstars) ListSS.Add(superstar->GetOriginalWrestlerID());
    ++TotalPaticipants;
    GoToNextState();
    OnChangeChangeData();
}

// ---- From state to state

void FactionMissionResponseData::GoToNextState()
{
    const Ptr<FactionMissionsData> mission = missionData();
    if (!mission || (State != Idle && State != Interrupted)) return;
    const int seconds = State == Interrupted ? TimeLeft : mission->PreparationTime;
    State = Preparation;
    SetSecondsLeft(seconds);
}

void FactionMissionResponseData::OnTimeCountEnd()
{
    if (SecondsLeft() <= 0) SkipTime();
}
void FactionMissionResponseData::SkipTime()
{
    const Ptr<FactionMissionsData> mission = missionData();
    if (!mission) return;
    if (State == Journey) {
        State = ListSS.empty() ? Idle : Returned;
        OnMissionComplete();
    } else if (State == Preparation) {
        State = Journey;
        SetSecondsLeft(mission->JourneyTime);
    }
    OnChangeChangeData();
}

void FactionMissionResponseData::ChangeMissionMemberAmount(bool isAdd)
{
    TotalPaticipants += isAdd ? 1 : -1;
    if (const Ptr<FactionMissionsData> mission = missionData()) {
        const bool isEnough = TotalPaticipants >= mission->LaunchRequirement;
        const bool isReady = mission->MissionType != FactionMissionsData::MissionTypeType::TierUp ||
                             (FactionManager::Instance() && FactionManager::Instance()->IsAbleToGoToNextTier());
        if (isAdd && isEnough && isReady) GoToNextState();
        if (!isAdd && !isEnough && State == Preparation) {
            TimeLeft = SecondsLeft();
            State = Interrupted;
        }
    }
    OnChangeChangeData();
}

void FactionMissionResponseData::ChangeListSS(const List<std::string>& superstars)
{
    const bool isOther = ListSS.empty() != superstars.empty();
    ListSS = superstars;
    if (isOther) ChangeMissionMemberAmount(!superstars.empty());
    else OnChangeChangeData();
}

void FactionMissionResponseData::ChangeMissionTimeAndState(FactionMissionState state, int secondsLeft)
{
    State = state;
    TimeLeft = secondsLeft;
    SetSecondsLeft(secondsLeft);
    OnChangeChangeData();
}

// ---- All four

FactionPROfficeData::FactionPROfficeData()
{
    for (int slot = 1; slot <= MAX_SLOT; ++slot) {
        ListFactionMissionData.Add(New<FactionMissionResponseData>());
        ListFactionMissionData.back()->slot = slot;
    }
}

bool FactionPROfficeData::IsToBeTaught()
{
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    return lessons && !lessons->IsBlockComplete("FactionR23_PROffice_P2");
}

void FactionPROfficeData::LoadFromDict(const Value& office, bool mayTeach)
{
    if (mayTeach && IsToBeTaught()) {
        const Ptr<FactionMissionsData> first = ListFactionMissionData[0]->missionData();
        if (first && first->MissionType == FactionMissionsData::MissionTypeType::Tutorial) return; // it goes on
        for (const Ptr<FactionMissionResponseData>& each : ListFactionMissionData)
            if (each->slot == 1) each->SetTutorialMission();
            else each->SetLockedData();
        return;
    }
    const Value missions = TFUtils::TryLoadList(office, "mission_slots");
    if (!missions.IsList()) return;
    for (size_t i = 0; i < ListFactionMissionData.size(); ++i)
        if (i < missions.size()) ListFactionMissionData[i]->LoadFromDict(missions[i]);
        else ListFactionMissionData[i]->SetLockedData();
}

void FactionPROfficeData::ShowMissionCompletePopup()
{
    if (!IsToBeTaught()) Tell("!!PROFFICE_MISSION_COMPLETE_POPUP_TITLE", "!!PROFFICE_MISSION_COMPLETE_POPUP_DESCRIPTION");
}
