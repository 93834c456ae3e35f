#include "app/home/HomeDailyWidgets.h"

#include "app/home/BottomMenuController.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MenuType.h"
#include "app/home/R34MainMenuManager.h"
#include "app/home/SidebarButton.h"
#include "app/profile/inventory/InventoryOpenController.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/OptionalFields.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagManager.h"
#include "store/SidebarLinkData.h"
#include "tutorial/TutorialController.h"
#include "ui/ScreenInfo.h"
#include "ui/UITweenController.h"

// ---- Daily missions

DESCRIBE(HomeDailyMissionBar)
{
    FIELDS(bar)
    OPTIONAL_FIELDS(badge, revealTween)
    BUTTONS(OnClick)
}

static constexpr const char* kRevealed = "DailyMissionBarRevealed"; // among the player's experiences
static bool AreMissionsOpen() { return PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::DailyMission); }

void HomeDailyMissionBar::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeDailyMissionBar::OnShowHomeScreen));
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::REVEAL_DAILY_MISSION, Bind(this, &HomeDailyMissionBar::OnReveal));
    bar->SetActive(AreMissionsOpen());
}

void HomeDailyMissionBar::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeDailyMissionBar::OnShowHomeScreen));
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::REVEAL_DAILY_MISSION, Bind(this, &HomeDailyMissionBar::OnReveal));
}

void HomeDailyMissionBar::OnShowHomeScreen(const Any& shown)
{
    if (shown.Get<bool>() && !m_reveal) m_reveal = StartRoutine(Reveal());
}

void HomeDailyMissionBar::OnReveal(const Any&)
{
    PlayerInfoScript::Player().ClearExperience(kRevealed);
    m_reveal.Stop();
    m_reveal = StartRoutine(Reveal());
}

Routine HomeDailyMissionBar::Reveal()
{
    co_await Until([] { return !SpindleStartUpScene::HasInstance() || !SpindleStartUpScene::Instance()->ShouldWaitForLeagueData; });
    const bool isOpen = AreMissionsOpen();
    bar->SetActive(isOpen);
    LKPlayerData& player = PlayerInfoScript::Player();
    if (!isOpen || player.IsExperienced(kRevealed)) co_return;
    player.SetExperience(kRevealed);
    if (revealTween) {
        revealTween->Play();
        co_await Until([this] { return !revealTween || !revealTween->AnyTweenPlaying(); });
    }
    HomeScreenEventHub::EmitEventInTopic(HomeScreenEventHub::REVEAL_DAILY_MISSION_FINISH, true);
}

void HomeDailyMissionBar::OnClick()
{
    BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::LeagueHub, New<ScreenInfo>(ScreenInfo{{"tabOpenIndex", 0}}));
}

// ---- The bag of the day

DESCRIBE(HomeDailyBagBox)
{
    OPTIONAL_FIELDS(freeCurrency)
    BUTTONS(OnClickBag)
}

void HomeDailyBagBox::OnEnabled()
{
    if (!freeCurrency) return;
    const List<Ptr<SidebarLinkData>> links =
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home, SidebarLinkType::All);
    freeCurrency->Populate(links.empty() ? nullptr : links[0], SidebarLinkLocation::Home);
}

void HomeDailyBagBox::OnClickBag()
{
    if (const Ptr<GrabBagData> free = GrabBagManager::GetFirstGrabBagInfoByTokenID(R34MainMenuManager::FREE_GRABBAG_TOKEN_ID))
        InventoryOpenController::GrabBag(New<GrabBag>(free, true), 0, false);
}
