#include "app/home/ToastLinks.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/GotoFrontEnd.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/missions/DailyMissionData.h"
#include "events/missions/MissionData.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/tweens/UITweenController.h"

using QueueItem = ToastController::QueueItem;
using ProgressType = R26_ProgressToastType;

static const std::string kAction = "larkspur://dat.Action."; // how links into the game begin

// ---- Progress

static Ptr<RBEEventData> FindContest(const std::string& id)
{
    const RBEManager& contests = *RBEManager::Instance();
    const bool isNewbie = PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->isNewBie;
    if (isNewbie && contests.isNewbieRBEAvailable()) return contests.lastRBEEvents.empty() ? nullptr : contests.lastRBEEvents.front();
    return RBEEventDataManager::Instance().GetDataR42(id);
}

static bool FillContest(QueueItem& item, const Value& data)
{
    const bool isDebug = TFUtils::LoadBool(data, "debug", false);
    item.rbeID = TFUtils::LoadString(data, "event_id");
    item.playerCurrentProgress = TFUtils::LoadInt(data, "current");
    item.playerLastProgress = item.playerCurrentProgress - TFUtils::LoadInt(data, "added");
    item.progressRequirement = TFUtils::LoadInt(data, "max");
    const Ptr<RBEEventData> event = isDebug ? nullptr : FindContest(item.rbeID);
    if (!event && !isDebug) return false;
    item.isFactionToast = event ? event->EventType == RBEEventType::Faction : TFUtils::LoadBool(data, "gtt", false);
    item.simpleTextMessage = ZQXLocalization::Fill("!!R26_RBE_GOT_PROGRESS", event ? event->EventName() : item.rbeID);
    item.onClickDeepLinkUri = kAction + "rbe/" + item.rbeID;
    RBEManager::Instance()->lastToastEventId = item.rbeID;

    const bool reachesGoal = item.playerCurrentProgress >= item.progressRequirement && item.playerLastProgress < item.playerCurrentProgress;
    if (isDebug || !reachesGoal || item.progressRequirement == -1) return true;
    if (const Ptr<RBEUser> user = RBEManager::Instance()->GetRBEUser(item.rbeID))
        if (const Ptr<RBEMilestoneEntry> milestone = user->GetMilestoneEntry(item.playerCurrentProgress))
            user->AddClaimableMilestone(milestone);
    return true;
}

static void FillDailyMission(QueueItem& item, const Value& data)
{
    item.playerCurrentProgress = TFUtils::LoadInt(data, "progress", 1); // done, unless somebody says how far the player is
    item.progressRequirement = TFUtils::LoadInt(data, "total", 1);
    const Ptr<MissionData> mission = MissionDataDataManager::Instance().GetData(TFUtils::LoadString(data, "missionID"));
    if (!mission) return;
    item.simpleTextMessage = ZQXLocalization::Fill("!!R26_TOAST_MISSION_TITLE", mission->Title(), mission->Description());
    item.onClickDeepLinkUri = kAction + "missions";
}

static void FillVersus(QueueItem& item)
{
    item.simpleTextMessage = ZQXLocalization::Get("!!TOAST_VS_TITLE");
    item.onClickDeepLinkUri = kAction + "tournament";
}

static void FillNewbieQuest(QueueItem& item, const Value& data)
{
    item.simpleTextMessage = TFUtils::LoadString(data, "quest_name") + "\n" + TFUtils::LoadString(data, "state_message");
    item.playerLastProgress = TFUtils::LoadInt(data, "last_progress", 0);
    item.playerCurrentProgress = TFUtils::LoadInt(data, "current_progress");
    item.progressRequirement = TFUtils::LoadInt(data, "max");
    if (item.playerCurrentProgress == item.progressRequirement) item.onClickDeepLinkUri = kAction + "home_menu_r33";
}

static void FillLeagueMission(QueueItem& item, const Value& data)
{
    item.progressRequirement = TFUtils::LoadInt(data, "total", 1);
    const Ptr<DailyMissionData> mission = DailyMissionDataManager::Instance().GetData(TFUtils::LoadString(data, "dm_id"));
    if (!mission) return;
    item.simpleTextMessage = ZQXLocalization::Get(mission->Title);
    item.onClickDeepLinkUri = kAction + "league_daily_missions";
    item.playerCurrentProgress = TFUtils::LoadInt(data, "progress", 0);
    item.playerLastProgress = item.playerCurrentProgress - mission->ConditionB;
}

static void FillFactionQuest(QueueItem& item, const Value& data)
{
    const Ptr<GroupFactionQuestManager> quests = GroupFactionQuestManager::Instance();
    const Ptr<GroupFactionQuest> quest = quests ? quests->GetQuestByID(TFUtils::LoadString(data, "quest_id")) : nullptr;
    if (!quest) return;
    item.simpleTextMessage = quest->form->Desc();
    item.onClickDeepLinkUri = kAction + "alliance";
    item.playerCurrentProgress = item.progressRequirement = quest->maxProgress;
}

Ptr<QueueItem> MakeProgressToast(ProgressType type, const Value& data)
{
    Ptr<QueueItem> item = New<QueueItem>(QueueItem{.configName = "Progress", .progressToastType = type});
    switch (type) {
    case ProgressType::DailyMission: FillDailyMission(*item, data); break;
    case ProgressType::PVP: FillVersus(*item); break;
    case ProgressType::NewbieTorvoQuest: FillNewbieQuest(*item, data); break;
    case ProgressType::LeagueDailyMission: FillLeagueMission(*item, data); break;
    case ProgressType::GroupFactionQuest: FillFactionQuest(*item, data); break;
    case ProgressType::RBE:
        if (!FillContest(*item, data)) return nullptr;
        break;
    default: break;
    }
    item->subProgress =
        item->playerCurrentProgress < item->progressRequirement ? R44_SubProgressType::Incomplete : R44_SubProgressType::Complete;
    return item;
}

// ---- Links

Ref<UIScreen> FindStacked(std::string_view shortName)
{
    if (!UIManager::HasInstance()) return nullptr;
    return UIManager::Instance()->GetAllScreens().Find(
        [&](const Ref<UIScreen>& screen) { return screen && screen->m_PrefabShortName == shortName; });
}

static bool IsTop(std::string_view shortName)
{
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    return top && top->m_PrefabShortName == shortName;
}

static void FollowLink(const std::string& link, bool shade = true)
{
    if (DeepLinkManager::HasInstance()) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link, shade);
}

static void JumpIf(bool condition, const std::string& link)
{
    if (condition) FollowLink(link);
}

static void OpenLeagueMissions()
{
    if (const Ref<UIScreen> hub = FindStacked("frontEnd_league_hub_screen")) {
        if (const Ref<UITabManager> tabs = hub->GetComponentBelow<UITabManager>()) tabs->OnClickTab(0);
    } else if (BottomMenuController::HasInstance()) {
        BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::LeagueHub, New<ScreenInfo>(ScreenInfo{{"tabOpenIndex", 0}}));
    }
}

static void OpenInventory(const std::string& link)
{
    if (FindStacked("frontEnd_inventory_grid")) return;
    FollowLink(link);
    const bool coversHome = IsTop("frontEnd_cash_contract_details") || IsTop("frontEnd_mission_main");
    if (coversHome && MainMenuController::HasInstance() && MainMenuController::Instance()->HideTween)
        MainMenuController::Instance()->HideTween->Play();
}

static bool GoHome()
{
    if (TutorialController::HasInstance() && TutorialController::Instance()->GetDisplayedBlock() == "Upgrade_SS_R33") return false;
    SceneFlowManager::ClearReturnLocation();
    GotoFrontEnd::To(SceneFlowManager::ReturnLocation::MainMenu);
    return true;
}

static void TellLobby(const std::string& link)
{
    if (FBLobbyManager_R53::HasInstance()) FBLobbyManager_R53::Instance()->OnPlayerTapOnToast(link);
}

static void OpenFaction(const std::string& link)
{
    if (const Ref<UIScreen> home = FindStacked("frontEnd_allianceMain")) UIManager::Instance()->QueuePopToScreen(home->GetClass());
    else FollowLink(link);
}

static bool HasNamedFaction()
{
    const Ptr<AllianceData> faction = AllianceManager::HasInstance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    return faction && faction->hasRealAllianceName();
}

bool FollowToastLink(const QueueItem& item)
{
    const std::string& link = item.onClickDeepLinkUri;
    const auto is = [&](const char* action) { return link == kAction + action; };
    const auto has = [&](const char* action) { return link.find(kAction + action) != std::string::npos; };

    if (!TopMenuTitleBarController::HasInstance()) { // outside the front end only these two lead anywhere, and the toast stays
        if (is("home_menu_r33")) GoHome();
        else if (has("faction_boss/")) TellLobby(link);
        return false;
    }

    TopMenuTitleBarController::Instance()->isClickOnAmbushButton = false;
    if (is("missions")) JumpIf(!FindStacked("frontEnd_daily_mission_main"), link);
    else if (is("league_daily_missions")) OpenLeagueMissions();
    else if (is("alliance")) OpenFaction(link);
    else if (is("inventory")) OpenInventory(link);
    else if (has("rbe")) FollowLink(kAction + "rbe"); // the list, not the one contest
    else if (has("factionwar")) JumpIf(HasNamedFaction(), link);
    else if (has("alliancefocusexpedition")) FollowLink(link);
    else if (has("tournament")) JumpIf(!IsTop("frontEnd_versus_hub_r36"), link);
    else if (is("home_menu_r33")) return GoHome();
    else if (item.progressToastType == ProgressType::LeagueObjective) JumpIf(!link.empty(), link);
    else if (has("nudgeinbox")) FollowLink(link, false);
    else if (has("faction_boss/")) TellLobby(link);
    else if (is("moment_poster")) FollowLink(link);
    return true;
}
