// FactionHomeController_r47: the boss tab. What it shows depends on how far the event is.
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Enum.h"
#include "engine/system/Preferences.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossTabBadgeScript.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionHomeController_r47.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/TimerScript_R53.h"

ENUM(FactionBossTabStatus, ScoutMission = 0, BossBattle, EventNotStart, LockInNewFaction, Lock, NoEvent, ReviewPeriod)

static FactionBossTabStatus GetBossTabStatus()
{
    using enum BossEventManager::Phase;
    using Status = FactionBossTabStatus;
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!events || !events->currentBossEvent) return Status::NoEvent;
    if (!events->BossEventUnlocked) return Status::Lock;
    switch (events->GetCurrentEventPhase()) {
    case None: return Status::NoEvent;
    case FactionGroupQuest:
    case ScoutMissionNotStarted: return Status::EventNotStart;
    case ScoutMission:
    case ScoutMissionEnded: return Status::ScoutMission;
    default: break;
    }
    if (events->currentBossEvent->IsBattlePhaseLocked) return Status::LockInNewFaction;
    return events->InBattleBossPhase() ? Status::BossBattle : Status::ReviewPeriod;
}

void FactionHomeController_r47::FollowBossEvent()
{
    Follow(this, ICMultiplayerEvent::OnGetActiveBossEvent, &FactionHomeController_r47::UpdateBossTab);
    Follow(this, ICMultiplayerEvent::OnBossEventUnlocked, &FactionHomeController_r47::UpdateBossTab);
    Follow(this, ICMultiplayerEvent::OnGetScoutMissionData, &FactionHomeController_r47::UpdateBossTab);
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!events) return;
    Follow(this, events->OnScoutMissionPhaseStart, &FactionHomeController_r47::UpdateBossTab);
    Follow(this, events->OnBattleBossPhaseStart, &FactionHomeController_r47::UpdateBossTab);
    Follow(this, events->OnBattleBossPhaseEnd, &FactionHomeController_r47::UpdateBossTab);
    Follow(this, events->OnEventEnd, &FactionHomeController_r47::UpdateBossTab);
}

void FactionHomeController_r47::UpdateBossTab()
{
    const bool isOn = BossEventManager::IsEventRunning();
    factionHubTabManager->SetActiveTabR49(kBossTab, isOn);
    SetBossTabBadge();
    if (currentTabIndex != kBossTab) return;
    if (isOn) PopulateBossTab(false);
    else factionHubTabManager->OnClickTab(kMissionTab); // the event is over
}

void FactionHomeController_r47::SetBossTabBadge()
{
    using Ground = BossTabBadgeScript::BGColorEnum;
    if (!BossEventManager::IsEventRunning()) return;
    const BossEventManager& events = *BossEventManager::Instance();
    const bool isFought = events.InBattleBossPhase(), isScouted = events.GetCurrentEventPhase() == BossEventManager::Phase::ScoutMission;
    const std::string text = isFought ? ZQXLocalization::Get("!!R53_BOSS") : isScouted ? ZQXLocalization::Get("!!R53_SCOUT") : "";
    factionHubTabManager->SetBossTabBadge(kBossTab, text, int(isFought ? Ground::Red : Ground::Yellow));
}

void FactionHomeController_r47::OnClickBossTab()
{
    PlayerInfoScript::State().SetFactionBossBattleMode(true);
    if (!Preferences::Has("ViewedScoutBossTutorial")) {
        UIManager::Instance()->QueuePush("frontEnd_scoutboss_tutorial_popup_r53", New<ScreenInfo>());
        Preferences::SetInt("ViewedScoutBossTutorial", 1); // also for who closes it at its first page
    }
    ReadingPause::Begin(); // the tabs move up, and buttons come to where they were
    OnClickTab(kBossTab);
    SetBossTabBadge();
    PopulateBossTab(false);
}

void FactionHomeController_r47::ShowBossTab()
{
    if (BossEventManager::IsEventRunning() && currentTabIndex != kBossTab) factionHubTabManager->OnClickTab(kBossTab);
}

void FactionHomeController_r47::PopulateBossTab(bool fromFindRoom)
{
    using Status = FactionBossTabStatus;
    const Status status = GetBossTabStatus();
    const bool isScouting = status == Status::ScoutMission, isInLobby = status == Status::BossBattle || status == Status::ReviewPeriod;
    ShowWholeBossPage(isScouting || isInLobby);
    Switch(scoutMissionSection, isScouting);
    if (!isInLobby) m_FBLobby->Hide();
    const auto lock = [&](const std::string& why, int64_t until = 0) {
        fbLockDesc->SetText(why);
        fbLockTimer->Hide();
        if (until > 0) fbLockTimer->Show(until, nullptr);
    };
    switch (status) {
    case Status::ScoutMission: break; // fills itself
    case Status::BossBattle:
        if (!fromFindRoom) m_FBLobby->Show();
        break;
    case Status::ReviewPeriod: m_FBLobby->ShowReviewPeriodUI(); break;
    case Status::EventNotStart:
        lock(ZQXLocalization::Get("!!R53_FACTION_BOSS_COMING"), BossEventManager::Instance()->currentBossEvent->Phase2StartTime);
        break;
    case Status::LockInNewFaction:
        lock(ZQXLocalization::Fill(
            "!!R53_BOSS_BATTLE_TIED", Text::Literal(BossEventManager::Instance()->currentBossEvent->TiedFactionName)));
        break;
    case Status::Lock: lock(ZQXLocalization::Get("!!R53_FACTION_BOSS_LOCKED")); break;
    case Status::NoEvent: lock(ZQXLocalization::Get("!!R53_NO_BOSS_EVENT")); break;
    }
    Switch(leaderboardSectionR55, status == Status::EventNotStart || status == Status::Lock);
}

// Scouting and the lobby need the room of the clubhouse.
void FactionHomeController_r47::ShowWholeBossPage(bool isWhole)
{
    for (const Ref<SceneObject>& part : clubParts) Switch(part, !isWhole);
    Switch(airAboveTabs, isWhole);
    Switch(ScrollRect, !isWhole);
}
void FactionHomeController_r47::LeaveBossTab()
{
    ShowWholeBossPage(false);
    Switch(scoutMissionSection, false);
    m_FBLobby->Hide();
}
