#include "factions/boss/FBScoutMissionBadge_R55.h"

#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBScoutMissionController_R53.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/boss/ScoutMissionManager.h"

using enum FactionBadgeType;

// ---- What is kept: "0,1200,1|1,300,1", each with day, talent and whether it was seen

void FBScoutMissionBadge_R55::Load()
{
    savedEventId = Preferences::GetText("fbsmb_seid");
    missionDatas.clear();
    for (const std::string& text : Split(Preferences::GetText("fbsmb_mdk"), '|'))
        if (const List<std::string> parts = Split(text, ','); parts.Count() == 3)
            missionDatas.Add({TFUtils::LoadInt(parts[0], 0), TFUtils::LoadInt(parts[1], 0), parts[2] == "1"});
}
void FBScoutMissionBadge_R55::Save() const
{
    List<std::string> texts;
    for (const MissionData& seen : missionDatas) texts.Add(Format("{0},{1},{2}", seen.index, seen.lastTalent, int(seen.viewed)));
    Preferences::SetText("fbsmb_seid", savedEventId);
    Preferences::SetText("fbsmb_mdk", JoinTexts(texts, "|"));
    Preferences::Save();
}
void FBScoutMissionBadge_R55::ClearCache()
{
    savedEventId.clear();
    missionDatas.clear();
    Save();
}

FBScoutMissionBadge_R55::MissionData* FBScoutMissionBadge_R55::Find(int day)
{
    const int place = missionDatas.FindIndex([&](const MissionData& seen) { return seen.index == day; });
    return place < 0 ? nullptr : &missionDatas[size_t(place)];
}

// ---- What is new

bool FBScoutMissionBadge_R55::CanAccessScoutMission(const ScoutMissionInfo& mission)
{
    return BossEventManager::Instance()->BossEventUnlocked && mission.state != ScoutMissionState::TEMPORARY_LOCKED &&
           mission.state != ScoutMissionState::TIED_PROGRESS;
}

// The faction has passed a milestone since the player looked. What he has no part in is no news.
bool FBScoutMissionBadge_R55::HasNewMilestone(const MissionData& seen)
{
    const Ptr<ScoutMissionInfo> mission = ScoutMissionManager::Instance()->GetScoutMissionInfo(seen.index);
    return seen.lastTalent >= 1 && mission && mission->mileStoneIdx > mission->GetMilestoneIndex(seen.lastTalent);
}
bool FBScoutMissionBadge_R55::HasAnyNewMilestone() const { return missionDatas.Any(&HasNewMilestone); }

static int SeenTalent(const ScoutMissionInfo& mission) { return mission.assignedWrestler ? mission.currentTalent : 0; }

void FBScoutMissionBadge_R55::Populate()
{
    FactionBossBadge_R55::Populate();
    const size_t known = missionDatas.size();
    const bool isNewEvent = savedEventId != currentEventId;
    if (isNewEvent) {
        savedEventId = currentEventId;
        missionDatas.clear();
    }
    const ScoutMissionManager& scouts = *ScoutMissionManager::Instance();
    for (const Ptr<ScoutMissionInfo>& mission : scouts.allMissions)
        if (mission->assignedWrestler && !Find(mission->missionIndex))
            missionDatas.Add({mission->missionIndex, mission->currentTalent, true});
    if (isNewEvent || missionDatas.size() != known) Save();

    const MissionData* today = Find(scouts.currentMissionIndex);
    const bool isNewDay = !today || !today->viewed;
    if (isNewDay) SetBadgeState(true, false, NewScoutMissionStart);
    if (HasAnyNewMilestone()) SetBadgeState(true, true, ScoutMissionMilestoneCompleted);
    else if (isNewDay) Dispatch();
}

void FBScoutMissionBadge_R55::OnParseScoutMissionData()
{
    const BossEventManager& events = *BossEventManager::Instance();
    if (events.BossEventUnlocked && events.GetCurrentEventPhase() == BossEventManager::Phase::ScoutMission) Populate();
}

void FBScoutMissionBadge_R55::OnSetWrestler(const ScoutMissionInfo& mission, int newTalent)
{
    if (!CanAccessScoutMission(mission)) return;
    if (MissionData* seen = Find(mission.missionIndex)) seen->lastTalent = newTalent;
    else missionDatas.Add({mission.missionIndex, newTalent, true});
    Save();
}

void FBScoutMissionBadge_R55::UpdateTalent(const ScoutMissionInfo& mission)
{
    if (!loaded) Populate();
    const MissionData* seen = Find(mission.missionIndex);
    if (!CanAccessScoutMission(mission) || !mission.assignedWrestler || !seen || !HasNewMilestone(*seen)) return;
    if (const Ref<FBScoutMissionController_R53> panel = FBScoutMissionController_R53::Shown()) {
        panel->UpdateBadge(mission.missionIndex, false);
        if (ScoutMissionManager::Instance()->currentOpenMissionIndex == mission.missionIndex) return OnClickDayTab(mission);
    }
    SetBadgeState(true, true, ScoutMissionMilestoneCompleted);
}

void FBScoutMissionBadge_R55::OnClickDayTab(int day)
{
    if (const Ptr<ScoutMissionInfo> mission = ScoutMissionManager::Instance()->GetScoutMissionInfo(day)) OnClickDayTab(*mission);
}
void FBScoutMissionBadge_R55::OnClickDayTab(const ScoutMissionInfo& mission)
{
    if (!CanAccessScoutMission(mission)) return;
    const int talent = SeenTalent(mission), today = ScoutMissionManager::Instance()->currentMissionIndex;
    if (MissionData* seen = Find(mission.missionIndex)) {
        if (seen->viewed && seen->lastTalent == talent) return;
        seen->viewed = true;
        seen->lastTalent = talent;
    } else {
        if (mission.missionIndex > today) return;
        missionDatas.Add({mission.missionIndex, talent, true});
    }
    if (mission.missionIndex == today) SetBadgeState(false, false, NewScoutMissionStart);
    SetBadgeState(HasAnyNewMilestone(), true, ScoutMissionMilestoneCompleted);
    Save();
}

bool FBScoutMissionBadge_R55::ShouldShowBadge(int day) const
{
    const ScoutMissionManager& scouts = *ScoutMissionManager::Instance();
    const Ptr<ScoutMissionInfo> mission = scouts.GetScoutMissionInfo(day);
    if (!mission || day > scouts.currentMissionIndex || !CanAccessScoutMission(*mission)) return false;
    const MissionData* seen = Find(day);
    if (day == scouts.currentMissionIndex && (!seen || !seen->viewed)) return true;
    return seen && HasNewMilestone(*seen);
}

void FBScoutMissionBadge_R55::OnBattleBossPhaseStartCallback()
{
    missionDatas.clear();
    for (const Ptr<ScoutMissionInfo>& mission : ScoutMissionManager::Instance()->allMissions)
        missionDatas.Add({mission->missionIndex, SeenTalent(*mission), true});
    Save();
    SetBadgeState(false, false, NewScoutMissionStart);
    SetBadgeState(false, true, ScoutMissionMilestoneCompleted);
}
