#include "factions/members/FactionRoads.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/home/MenuType.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"
#include "events/missions/GameAchievementData.h"
#include "net/ICMultiplayer.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

static Routine GoToHome()
{
    co_await Until([] { return !ICMultiplayer::IsBlocked(); });
    const Ref<BottomMenuController> menu = BottomMenuController::Instance();
    if (!menu) co_return;
    const ICWaitIndicator::DarkPanel panel;                                // the main menu passes by
    menu->isOpenFactionAfter = menu->_showWelcomePromptThisSession = true; // one welcome is enough
    UIManager::Instance()->QueuePopToScreen<MainMenuStackRoot>();
    constexpr double kLongestWay = 5; // s
    const double end = Clock::Real() + kLongestWay;
    co_await Until([&] { return !menu || (!menu->isOpenFactionAfter && !MainMenuStackRoot::isTop()) || Clock::Real() > end; });
}

void FactionRoads::OpenHome() { ICMultiplayer::Instance()->StartRoutine(GoToHome()); } // the screen that asks closes on the way

void FactionRoads::Welcome(std::string_view factionName)
{
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ALLIANCE_JOIN_TITLE"),
        ZQXLocalization::Fill("!!ALLIANCE_JOIN_MESSAGE", Text::Literal(factionName)), &OpenHome);
    GameAchievementDataDataManager::Instance().SetAchievement(AchievementConditionType::Join_Alliance, 1);
}

void FactionRoads::OpenSearch() { BottomMenuController::Instance()->OnClickButton(MenuType::No_Alliance); }
