#include "app/home/HomeDailyMissionBar.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "events/missions/DailyMission.h"
#include "events/missions/DailyMissionData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "net/ICMultiplayerEvent.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(HomeDailyMissionBar)
{
    FIELDS(bar)
    OPTIONAL_FIELDS(badge, fill, revealTween)
    BUTTONS(OnClick)
}

static constexpr const char* kRevealed = "DailyMissionBarRevealed"; // among the player's experiences

static bool AreMissionsOpen() { return PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::DailyMission); }

static float ShareOfDay()
{
    float done = 0;
    const auto& missions = PlayerInfoScript::League().GetDailyMissionManager()->dictDailyMission;
    for (const auto& [id, mission] : missions)
        if (const int total = mission->Form ? mission->Form->Total : 0)
            done += mission->state == MissionState::Progress ? std::min(float(mission->progress) / float(total), 1.0f) : 1;
    return missions.empty() ? 0 : done / float(missions.size());
}

void HomeDailyMissionBar::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeDailyMissionBar::OnShowHomeScreen));
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::REVEAL_DAILY_MISSION, Bind(this, &HomeDailyMissionBar::OnReveal));
    ICMultiplayerEvent::onDailyMissionBadgeChanged += Bind(this, &HomeDailyMissionBar::ShowBadge);
    ICMultiplayerEvent::onLeagueDataUpdated += Bind(this, &HomeDailyMissionBar::Refresh);
    ICMultiplayerEvent::onLeagueDataIsNotUpdated += Bind(this, &HomeDailyMissionBar::Refresh); // what the device has kept is there by then
    bar->SetActive(AreMissionsOpen());
}

void HomeDailyMissionBar::OnDestroyed()
{
    ICMultiplayerEvent::onDailyMissionBadgeChanged -= Bind(this, &HomeDailyMissionBar::ShowBadge);
    ICMultiplayerEvent::onLeagueDataUpdated -= Bind(this, &HomeDailyMissionBar::Refresh);
    ICMultiplayerEvent::onLeagueDataIsNotUpdated -= Bind(this, &HomeDailyMissionBar::Refresh);
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeDailyMissionBar::OnShowHomeScreen));
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::REVEAL_DAILY_MISSION, Bind(this, &HomeDailyMissionBar::OnReveal));
}

void HomeDailyMissionBar::OnShowHomeScreen(const Any& shown)
{
    if (!shown.Get<bool>()) return;
    const Ref<SpindleStartUpScene> start = SpindleStartUpScene::Instance();
    const bool isOnItsWay = start && start->ShouldWaitForLeagueData;
    if (!isOnItsWay) PlayerInfoScript::League().GetLeagueData(/*isForce=*/false); // the missions come with it
    Refresh();
}

void HomeDailyMissionBar::Refresh()
{
    if (!m_reveal && GetObject().IsActive()) m_reveal = StartRoutine(Reveal());
    if (fill) fill->SetFillAmount(ShareOfDay());
    if (BadgingSystemManager_R48::HasInstance())
        ShowBadge(BadgingSystemManager_R48::Instance()->CheckDailyMissionBadge(int(DailyMissionTarget::All)));
}

void HomeDailyMissionBar::ShowBadge(bool show)
{
    if (badge) badge->SetActive(show);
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
