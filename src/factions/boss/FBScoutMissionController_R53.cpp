#include "factions/boss/FBScoutMissionController_R53.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsTimer.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBLineupBossInfoController_R53.h"
#include "factions/boss/FBScoutMissionBadge_R55.h"
#include "factions/boss/FBScoutMissionDailyTabScript_R53.h"
#include "factions/boss/FBScoutMissionProgressbarScript_R53.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/boss/ScoutMissionManager.h"
#include "factions/FactionEvents.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBScoutMissionController_R53)
{
    FIELDS(scoutMissionProgressbarScript, bossInfo, bossTimer, days, dayTabPrefab)
    OPTIONAL_FIELDS(participantsButton, chooseButton, lineUpButton)
    BUTTONS(OnClickViewParticipantButton, OnClickLineupCardButton, OnClickOpenWebButton, OnClickGuideButton)
}

static Ref<FBScoutMissionController_R53> s_shownPanel;
Ref<FBScoutMissionController_R53> FBScoutMissionController_R53::Shown() { return s_shownPanel; }

void FBScoutMissionController_R53::OnEnabled()
{
    s_shownPanel = this;
    Follow(this, ICMultiplayerEvent::OnGetScoutMissionData, &FBScoutMissionController_R53::PopulateMission);
    if (BossEventManager::IsEventRunning()) Popuplate();
}
void FBScoutMissionController_R53::OnDisabled()
{
    if (s_shownPanel.get() == this) s_shownPanel = nullptr;
}
void FBScoutMissionController_R53::OnAppFocus(bool focused)
{
    if (focused) UpdateBossTimer();
}
void FBScoutMissionController_R53::Focus()
{
    UpdateBossTimer();
    UpdateBadge(ScoutMissionManager::Instance()->currentOpenMissionIndex, false); // he has looked at it meanwhile
    scoutMissionProgressbarScript->Focus();
}

void FBScoutMissionController_R53::Popuplate()
{
    bossInfo->Populate(BossEventManager::Instance()->GetHighestLevelBoss());
    UpdateBossTimer();
    PopulateMission();
}

void FBScoutMissionController_R53::UpdateBossTimer()
{
    const int64_t left = BossEventManager::Instance()->GetBossBattleStartTime() - TFUtils::EpochTime();
    bossTimer->UpdateTimer(uint32_t(std::max<int64_t>(left, 0)),
        Bind(this, [](FBScoutMissionController_R53& self) { Write(self.bossTimer->txtTimer, ZQXLocalization::Get("!!ENDS")); }));
    bossTimer->Refresh();
}

// ---- Days

void FBScoutMissionController_R53::PopulateMission()
{
    using enum ScoutMission_DayTab_State;
    ScoutMissionManager& scouts = *ScoutMissionManager::Instance();
    const int today = scouts.currentMissionIndex, count = scouts.allMissions.Count();
    if (count == 0) return;
    scouts.currentOpenMissionIndex = today;
    ShowMission(scouts.GetTodayMission());
    while (dailyTabScriptArray.Count() < count)
        dailyTabScriptArray.Add(Instantiate(&dayTabPrefab->GetObject(), days)->GetComponent<FBScoutMissionDailyTabScript_R53>());
    for (int day = 0; day < dailyTabScriptArray.Count(); ++day) {
        const Ref<FBScoutMissionDailyTabScript_R53>& tab = dailyTabScriptArray[size_t(day)];
        Switch(tab, day < count);
        if (day >= count) continue;
        const bool isOver = day < today || scouts.allMissions[size_t(day)]->IsExpired();
        tab->Populate(day, isOver ? EXPIRED : day == today ? TODAY : FUTURE, Bind(this, &FBScoutMissionController_R53::OnClickDayTab));
        tab->SetOpen(day == today);
        tab->UpdateBadge(/*updateScoutBadge=*/true);
    }
}

void FBScoutMissionController_R53::ShowMission(const Ptr<ScoutMissionInfo>& mission)
{
    using enum ScoutMissionState;
    if (!mission) return;
    scoutMissionProgressbarScript->Populate(mission, ScoutMission_ScreenType::SCOUT_MISSION);
    Switch(participantsButton, mission->state != UPCOMING);
    const bool isOpen = mission->state == PARTICIPATED || mission->state == NOT_PARTICIPATED;
    Switch(chooseButton, isOpen);
    Switch(lineUpButton, !isOpen); // what is left to do before the boss comes
}

void FBScoutMissionController_R53::OnClickDayTab(int day)
{
    ScoutMissionManager& scouts = *ScoutMissionManager::Instance();
    const int before = scouts.currentOpenMissionIndex;
    const Ptr<ScoutMissionInfo> mission = scouts.GetScoutMissionInfo(day);
    if (day == before || !mission) return;
    for (int i = 0; i < dailyTabScriptArray.Count(); ++i) dailyTabScriptArray[size_t(i)]->SetOpen(i == day);
    scouts.currentOpenMissionIndex = day;
    if (const Ptr<FBScoutMissionBadge_R55>& badge = BossEventManager::Instance()->scoutMissionBadge) badge->OnClickDayTab(*mission);
    UpdateBadge(before, false);
    UpdateBadge(day, false);
    ShowMission(mission);
}

void FBScoutMissionController_R53::UpdateBadge(int day, bool updateScoutBadge)
{
    if (day >= 0 && day < dailyTabScriptArray.Count()) dailyTabScriptArray[size_t(day)]->UpdateBadge(updateScoutBadge);
}

// ---- Doors

void FBScoutMissionController_R53::Enter(const std::string& screen)
{
    if (UIManager::Instance()->IsIdle()) UIManager::Instance()->QueuePush(screen, New<ScreenInfo>());
}
void FBScoutMissionController_R53::OnClickViewParticipantButton() { Enter("frontend_view_participant_popup"); }
void FBScoutMissionController_R53::OnClickLineupCardButton() { Enter("fb_lineup"); }
void FBScoutMissionController_R53::OnClickGuideButton() { Enter("frontEnd_scoutboss_tutorial_popup_r53"); }
void FBScoutMissionController_R53::OnClickOpenWebButton() { ShowWebPage(MiscParams::Instance().WebPortalFactionScoutMissionURL); }
