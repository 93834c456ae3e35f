#include "ui/ToastLinks.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/startup/GotoFrontEnd.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "events/MissionData.h"
#include "events/RBEEventData.h"
#include "events/RBEManager.h"
#include "factions/AllianceData.h"
#include "factions/AllianceManager.h"
#include "factions/FBLobbyManager_R53.h"
#include "factions/GroupFactionQuestManager.h"
#include "social/DeepLinkManager.h"
#include "superstars/WrestlerRecruitDisplayController.h"
#include "tutorial/TutorialController.h"
#include "ui/UILoaders.h"
#include "ui/UIManager.h"
#include "ui/UITabManager.h"
#include "ui/UITweenController.h"

using QueueItem = ToastController::QueueItem;
using ProgressType = R26_ProgressToastType;

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }

// ---- Progress

static Ptr<RBEEventData> FindContest(const std::string& id)
{
    if (RBEManager::Instance()->isNewbieRBEAvailable && !RBEManager::Instance()->lastRBEEvents.empty()) return RBEManager::Instance()->lastRBEEvents.front();
    return RBEEventDataManager::Instance().GetDataR42(id);
}

static bool FillContest(QueueItem& item, const Value& data)
{
    const bool isTrial = TFUtils::LoadBool(data, "debug", false);
    item.rbeID = TFUtils::LoadString(data, "event_id");
    item.playerCurrentProgress = TFUtils::LoadInt(data, "current");
    item.playerLastProgress = item.playerCurrentProgress - TFUtils::LoadInt(data, "added");
    item.progressRequirement = TFUtils::LoadInt(data, "max");
    const Ptr<RBEEventData> event = isTrial ? nullptr : FindContest(item.rbeID);
    if (!event && !isTrial) return false;
    item.isFactionToast = event ? event->EventType == RBEEventData::kFaction : TFUtils::LoadBool(data, "gtt", false);
    item.simpleTextMessage = Format(Localized("!!R26_RBE_GOT_PROGRESS"), event ? event->EventName : item.rbeID);
    item.onClickDeepLinkUri = "larkspur://dat.Action.rbe/" + item.rbeID;
    RBEManager::Instance()->lastToastEventId = item.rbeID;

    const bool reachesGoal = item.playerCurrentProgress >= item.progressRequirement && item.playerLastProgress < item.playerCurrentProgress;
    if (isTrial || !reachesGoal || item.progressRequirement == -1) return true;
    if (const Ptr<RBEUser> user = RBEManager::Instance()->GetRBEUser(item.rbeID))
        if (const Ptr<RBEMilestoneEntry> milestone = user->GetMilestoneEntry(item.playerCurrentProgress)) user->AddClaimableMilestone(milestone);
    return true;
}

Ptr<QueueItem> MakeProgressToast(ProgressType type, const Value& data)
{
    Ptr<QueueItem> item = New<QueueItem>(QueueItem{.configName = "Progress", .progressToastType = type});
    switch (type) {
    case ProgressType::DailyMission:
        item->playerCurrentProgress = item->progressRequirement = 1;
        if (const Ptr<MissionData> mission = MissionDataDataManager::Instance().GetData(TFUtils::LoadString(data, "missionID"))) {
            item->simpleTextMessage = Format(Localized("!!R26_TOAST_MISSION_TITLE"), mission->Title, mission->Description);
            item->onClickDeepLinkUri = "larkspur://dat.Action.missions";
        }
        break;
    case ProgressType::RBE:
        if (!FillContest(*item, data)) return nullptr;
        break;
    case ProgressType::PVP:
        item->simpleTextMessage = Localized("!!TOAST_VS_TITLE");
        item->onClickDeepLinkUri = "larkspur://dat.Action.tournament";
        break;
    case ProgressType::NewbieTorvoQuest:
        item->simpleTextMessage = TFUtils::LoadString(data, "quest_name") + "\n" + TFUtils::LoadString(data, "state_message");
        item->playerLastProgress = TFUtils::LoadInt(data, "last_progress", 0);
        item->playerCurrentProgress = TFUtils::LoadInt(data, "current_progress");
        item->progressRequirement = TFUtils::LoadInt(data, "max");
        if (item->playerCurrentProgress == item->progressRequirement) item->onClickDeepLinkUri = "larkspur://dat.Action.home_menu_r33";
        break;
    case ProgressType::LeagueDailyMission:
        item->playerCurrentProgress = TFUtils::LoadInt(data, "progress", 0);
        item->progressRequirement = TFUtils::LoadInt(data, "total", 1);
        if (const Ptr<DailyMissionData> mission = DailyMissionDataManager::Instance().GetData(TFUtils::LoadString(data, "dm_id"))) {
            item->simpleTextMessage = Localized(mission->Title);
            item->onClickDeepLinkUri = "larkspur://dat.Action.league_daily_missions";
            item->playerLastProgress = item->playerCurrentProgress - mission->ConditionB;
        } else {
            item->playerCurrentProgress = 0;
        }
        break;
    case ProgressType::GroupFactionQuest:
        if (const Ptr<GroupFactionQuest> quest = GroupFactionQuestManager::HasInstance() ? GroupFactionQuestManager::Instance()->GetQuestByID(TFUtils::LoadString(data, "quest_id")) : nullptr) {
            item->simpleTextMessage = quest->Desc;
            item->onClickDeepLinkUri = "larkspur://dat.Action.alliance";
            item->playerCurrentProgress = item->progressRequirement = quest->maxProgress;
        }
        break;
    default: break;
    }
    item->subProgress = item->playerCurrentProgress < item->progressRequirement ? R44_SubProgressType::Incomplete : R44_SubProgressType::Complete;
    return item;
}

// ---- Links

Ref<UIScreen> FindStacked(std::string_view shortName)
{
    if (!UIManager::HasInstance()) return nullptr;
    return UIManager::Instance()->GetAllScreens().Find([&](const Ref<UIScreen>& screen) { return screen && screen->m_PrefabShortName == shortName; });
}

static bool IsTop(std::string_view shortName)
{
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    return top && top->m_PrefabShortName == shortName;
}

static void Jump(const std::string& link, bool shade = true)
{
    if (DeepLinkManager::HasInstance()) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link, shade);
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
    Jump(link);
    const bool coversHome = IsTop("frontEnd_cash_contract_details") || IsTop("frontEnd_mission_main");
    if (coversHome && MainMenuController::HasInstance() && MainMenuController::Instance()->HideTween) MainMenuController::Instance()->HideTween->Play();
}

static void OpenContests()
{
    static const std::string link = "larkspur://dat.Action.rbe"; // the list, not the one contest
    const Ref<WrestlerRecruitDisplayController> reveal =
        WrestlerRecruitDisplayLoader::HasInstance() && WrestlerRecruitDisplayLoader::Instance()->IsRecruiting ? WrestlerRecruitDisplayLoader::Instance()->Controller() : nullptr;
    if (!reveal || !std::exchange(reveal->isShown, false)) return Jump(link);
    reveal->AddDeeplinkEvent(link);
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

namespace {
enum class Matches { Whole, Part };
struct LinkRow {
    Matches matches;
    std::string_view link; // behind larkspur://dat.Action.
    bool (*go)(const std::string& link); // false: the toast stays
};
}

template <auto go> static bool Then(const std::string& link)
{
    if constexpr (std::is_invocable_v<decltype(go), const std::string&>) go(link);
    else go();
    return true;
}
static void Follow(const std::string& link) { Jump(link); }

// The first that matches decides.
static constexpr LinkRow kLinks[] = {
    {Matches::Whole, "missions", Then<[](const std::string& link) { if (!FindStacked("frontEnd_daily_mission_main")) Jump(link); }>},
    {Matches::Whole, "league_daily_missions", Then<OpenLeagueMissions>},
    {Matches::Whole, "alliance", Then<[](const std::string& link) {
         if (const Ref<UIScreen> home = FindStacked("frontEnd_allianceMain")) UIManager::Instance()->QueuePopToScreen(home->GetClass());
         else Jump(link);
     }>},
    {Matches::Whole, "inventory", Then<OpenInventory>},
    {Matches::Part, "rbe", Then<OpenContests>},
    {Matches::Part, "factionwar", Then<[](const std::string& link) {
         const Ptr<AllianceData> faction = AllianceManager::HasInstance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
         if (faction && faction->hasRealAllianceName()) Jump(link);
     }>},
    {Matches::Part, "alliancefocusexpedition", Then<Follow>},
    {Matches::Part, "tournament", Then<[](const std::string& link) { if (!IsTop("frontEnd_versus_hub_r36")) Jump(link); }>},
    {Matches::Whole, "home_menu_r33", [](const std::string&) { return GoHome(); }},
    {Matches::Part, "nudgeinbox", Then<[](const std::string& link) { Jump(link, false); }>},
    {Matches::Part, "faction_boss/", Then<TellLobby>},
    {Matches::Whole, "moment_poster", Then<Follow>},
};

bool FollowToastLink(const QueueItem& item)
{
    const std::string& link = item.onClickDeepLinkUri;
    const bool hasTitleBar = TopMenuTitleBarController::HasInstance();
    if (hasTitleBar) TopMenuTitleBarController::Instance()->isClickOnAmbushButton = false;
    for (const LinkRow& row : kLinks) {
        const std::string full = "larkspur://dat.Action." + std::string(row.link);
        if (row.matches == Matches::Whole ? link != full : link.find(full) == std::string::npos) continue;
        if (hasTitleBar) return row.go(link);
        // Outside the front end only these two lead anywhere, and the toast stays.
        if (row.link == "home_menu_r33" || row.link == "faction_boss/") row.go(link);
        return false;
    }
    if (hasTitleBar && !link.empty() && item.progressToastType == ProgressType::LeagueObjective) Jump(link);
    return hasTitleBar;
}
