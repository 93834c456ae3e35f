#include "events/league/LeagueHub_r42.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/core/Numbers.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "events/league/DailyMissionTabController_r42.h"
#include "events/league/LaurelTabController_r42.h"
#include "events/league/LeagueTabController_r42.h"
#include "events/SeasonEvents.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "ui/stack/GenericTabButtonScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UITabManager.h"

static std::string GetTitle() { return ZQXLocalization::Fill("!!LEAGUE_HUB_TITLE", PlayerInfoScript::League().CurrentLeagueLevel()); }
static const ScreenFacts s_facts("frontEnd_league_hub_screen", {.menus = {MenuType::LeagueHub}, .title = &GetTitle});

static Routine OpenHub(DeepLink link)
{
    int tab = 0;
    TryParseNumber(link.Part(0), tab);
    if (const Ref<LeagueHub_r42> hub = FindOnStack<LeagueHub_r42>()) {
        co_await Jump::UntilCalm();
        if (hub) hub->OpenTab(tab);
        co_return;
    }
    co_await Jump::ToMenu(MenuType::LeagueHub, New<ScreenInfo>(ScreenInfo{{"tabOpenIndex", tab}}));
    co_await Jump::Shows<LeagueHub_r42>();
}
static const DeepLinkTarget s_hub("leaguehub", &OpenHub, SceneFlowManager::ReturnLocation::LeagueHub);

DESCRIBE(LeagueHub_r42)
{
    TEMPLATE("Prefabs/frontEnd_league_hub_screen");
    FIELDS(tabManager, dailyMissionTabController, leagueTabController, laurelTabController)
    FIELD(animTab).Size(3);
    OPERATIONS(OnClickDailyTab, OnClickLeagueTab, OnClickLaurelTab)
}

// ---- Coming and going

Routine LeagueHub_r42::PushRoutine(Ptr<ScreenInfo> info)
{
    const int wanted = info ? info->TryGet<int>("tabOpenIndex") : 0;
    if (isInitedFirstTime) OpenTab(wanted); // pushed once more while it is open
    else {
        currentTabOpenIndex = wanted;
        Populate();
    }
    return UIScreenUpToDown::PushRoutine(std::move(info));
}

void LeagueHub_r42::OnCreated() { tabManager->onDynamicTabsGenerated += Bind(this, &LeagueHub_r42::TabsGenerated); }
void LeagueHub_r42::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    Follow(this, onLeagueUp, &LeagueHub_r42::TriggerLeagueUpMoment);
    Follow(this, onLeagueDataUpdated, &LeagueHub_r42::ShowTitle);
    Follow(this, onDailyMissionBadgeChanged, &LeagueHub_r42::PopulateBadgeDailyMissionTab);
    Follow(this, onLeagueBadgeChanged, &LeagueHub_r42::PopulateBadgeLeagueTab);
    Follow(this, onManagerRewardBadgeChanged, &LeagueHub_r42::PopulateBadgeManagerRewardTab);
}

void LeagueHub_r42::Back()
{
    if (!isLeagueUp) UIScreenUpToDown::Back();
}

// ---- Tabs

bool LeagueHub_r42::AreMissionsOpen() const { return plm && plm->IsFeatureUnlocked(FeatureGating::DailyMission); }

void LeagueHub_r42::LockTabs()
{
    for (int tab : {kMissions, kTrack}) tabManager->SetLockedTab(tab, !AreMissionsOpen(), "");
}

void LeagueHub_r42::Populate()
{
    plm = PlayerInfoScript::Resources().GetPlayerLeagueManager();
    LockTabs();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        PopulateBadgeDailyMissionTab(badges->IsMarked(BadgeGroup::DailyMission, "DailyMissionAll"));
        PopulateBadgeLeagueTab(badges->IsMarked(BadgeGroup::League, "League"));
        PopulateBadgeManagerRewardTab(badges->IsMarked(BadgeGroup::ManagerReward, "ManagerRewardAll"));
    }
    if (currentTabOpenIndex < kMissions || currentTabOpenIndex > kTrack) currentTabOpenIndex = kMissions;
    if (!AreMissionsOpen()) currentTabOpenIndex = kLeague;
    tabManager->SetDefaultOnTab(currentTabOpenIndex);
    if (currentTabOpenIndex == kMissions) OnClickDailyTab();
    else if (currentTabOpenIndex == kLeague) OnClickLeagueTab();
    else OnClickLaurelTab();
}

void LeagueHub_r42::OpenTab(int tab) { tabManager->OnClickTab(tab); }

// What is new about a page has been seen once it opens.
void LeagueHub_r42::OnClickDailyTab()
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->SetBadgeState(BadgeGroup::DailyMission, "DailyMissionDailyReset", false);
        badges->SetBadgeState(BadgeGroup::DailyMission, "DailyMissionAll", badges->CheckDailyMissionBadge(int(DailyMissionTarget::All)));
    }
    OnActiveTab(kMissions, &LeagueHub_r42::PopulateDailyTab);
}
void LeagueHub_r42::OnClickLeagueTab()
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->SetBadgeState(BadgeGroup::League, "LeagueUp", false);
        badges->SetBadgeState(BadgeGroup::League, "League", badges->CheckLeagueBadge(int(LeagueTarget::All)));
    }
    OnActiveTab(kLeague, &LeagueHub_r42::PopulateLeagueTab);
}
void LeagueHub_r42::OnClickLaurelTab()
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardMonthlyReset", false);
        badges->SetBadgeState(
            BadgeGroup::ManagerReward, "ManagerRewardAll", badges->CheckManagerRewardBadge(int(ManagerRewardTarget::All)));
    }
    OnActiveTab(kTrack, &LeagueHub_r42::PopulateLaurelTab);
}

void LeagueHub_r42::PopulateBadgeDailyMissionTab(bool shows)
{
    if (AreMissionsOpen()) tabManager->SetStackState_R51(kMissions, shows);
}
void LeagueHub_r42::PopulateBadgeLeagueTab(bool shows) { tabManager->SetStackState_R51(kLeague, shows); }
void LeagueHub_r42::PopulateBadgeManagerRewardTab(bool shows)
{
    if (AreMissionsOpen()) tabManager->SetStackState_R51(kTrack, shows);
}

void LeagueHub_r42::TabsGenerated()
{
    const std::string text = PlayerLeagueManager::WhenOpens(FeatureGating::DailyMission);
    for (int tab : {kMissions, kTrack})
        if (const Ref<GenericTabButtonScript>& button = tabManager->GetTabConfigs()[size_t(tab)].genericTabButtonScript)
            button->SetLockTabButton(text);
}

void LeagueHub_r42::TriggerLeagueUpMoment(int) { LockTabs(); }

// The league may come only after the screen, and rise while it is open.
void LeagueHub_r42::ShowTitle()
{
    if (TopMenuTitleBarController::HasInstance() && UIManager::Instance()->TopScreen() == this)
        TopMenuTitleBarController::Instance()->UpdateTitleBarText(GetTitle());
}

// ---- Pages

void LeagueHub_r42::PopulateDailyTab()
{
    dailyMissionTabController->Populate();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        PopulateBadgeDailyMissionTab(badges->IsMarked(BadgeGroup::DailyMission, "DailyMissionAll"));
}
void LeagueHub_r42::PopulateLeagueTab()
{
    leagueTabController->Populate(tabManager, this);
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        PopulateBadgeLeagueTab(badges->IsMarked(BadgeGroup::League, "League"));
}
void LeagueHub_r42::PopulateLaurelTab()
{
    laurelTabController->Populate();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        PopulateBadgeManagerRewardTab(badges->IsMarked(BadgeGroup::ManagerReward, "ManagerRewardAll"));
}

void LeagueHub_r42::OnActiveTab(int tab, Filler fill)
{
    const bool isFirst = !std::exchange(isInitedFirstTime, true);
    if (!isFirst && tab == currentTabOpenIndex) return;
    const int before = std::exchange(currentTabOpenIndex, tab);
    animTab[size_t(tab)]->GetObject().SetActive(true);
    (this->*fill)();
    if (isFirst) return;
    m_transition.Stop();
    for (int page = 0; page < animTab.Count(); ++page) // one that a transition was still taking away
        if (page != tab && page != before) animTab[size_t(page)]->GetObject().SetActive(false);
    m_transition = StartRoutine(ChangePage(before, tab));
}

namespace {
struct HardLock {
    HardLock() { InputLock::R26SetHardLock(true); }
    ~HardLock() { InputLock::R26SetHardLock(false); }
};
} // namespace

Routine LeagueHub_r42::ChangePage(int from, int to)
{
    const HardLock lock;
    const Ref<Animator> comes = animTab[size_t(to)], goes = animTab[size_t(from)];
    comes->Play(to < from ? STATE_IN_L : STATE_IN_R);
    goes->Play(to < from ? STATE_OUT_L : STATE_OUT_R);
    constexpr double kLongest = 2; // whatever the template's states do
    const double end = Clock::Real() + kLongest;
    for (const Ref<Animator>& page : {comes, goes})
        co_await Until([&] { return !page || page->IsInState(STATE_IDLE) || Clock::Real() > end; });
    if (!goes) co_return;
    goes->GetObject().SetActive(false);
    RectTransform& place = goes->GetObject().GetRectTransform();
    place.SetAnchoredPosition({0, place.GetAnchoredPosition().y});
}
