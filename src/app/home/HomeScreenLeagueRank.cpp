#include "app/home/HomeScreenLeagueRank.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/InputLock.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/ICMultiplayerEvent.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/text/Grouped.h"

DESCRIBE(HomeScreenLeagueRank)
{
    FIELDS(LeagueRankLabel, LeagueIcon, Badge)
    FIELD(LeagueIconSprite).Size(2);
    BUTTONS(OnClickLeagueRankButton)
}

void HomeScreenLeagueRank::OnCreated()
{
    ICMultiplayerEvent::onLeagueDataUpdated += Bind(this, &HomeScreenLeagueRank::Refresh);
    ICMultiplayerEvent::onLeagueBadgeChanged += Bind(this, &HomeScreenLeagueRank::OnBadgeChanged);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges || badges->CheckBadgeGroupExist(BadgeGroup::League)) return;
    badges->SetBadgeState(BadgeGroup::League, "LeagueObjective", false);
    badges->SetBadgeState(BadgeGroup::League, "League", false);
}

void HomeScreenLeagueRank::OnFirstFrame()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    badges->SetBadgeState(BadgeGroup::League, "League", badges->CheckLeagueBadge(int(LeagueTarget::All)));
    badges->SubscribeBadgeChanged(
        BadgeGroup::League, int(LeagueTarget::All), Bind(this, &HomeScreenLeagueRank::OnBadgeChanged), /*checkAsDefault=*/true);
}

void HomeScreenLeagueRank::OnDestroyed()
{
    ICMultiplayerEvent::onLeagueDataUpdated -= Bind(this, &HomeScreenLeagueRank::Refresh);
    ICMultiplayerEvent::onLeagueBadgeChanged -= Bind(this, &HomeScreenLeagueRank::OnBadgeChanged);
    if (BadgingSystemManager_R48::HasInstance())
        BadgingSystemManager_R48::Instance()->UnsubscribeBadgeChange(
            BadgeGroup::League, int(LeagueTarget::All), Bind(this, &HomeScreenLeagueRank::OnBadgeChanged));
}

void HomeScreenLeagueRank::OnBadgeChanged(bool show) { Badge->SetActive(show); }

void HomeScreenLeagueRank::Refresh()
{
    const int level = PlayerInfoScript::League().CurrentLeagueLevel();
    const int transition = MiscParams::Instance().LeagueTransitionLevel > 0 ? MiscParams::Instance().LeagueTransitionLevel : 4;
    // A new device learns the league some seconds after the start; a beginner's is the first.
    const bool isKnown =
        level > 1 || PlayerInfoScript::League().LocalLastUpdatedTime() >= 0 || !PlayerInfoScript::Instance()->isDoneNewbieTutorial;
    LeagueRankLabel->SetText(isKnown ? Grouped(level) : "");
    const int look = level < transition ? 0 : 1;
    if (look < LeagueIconSprite.Count()) LeagueIcon->SetSprite(LeagueIconSprite[size_t(look)]);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    badges->SetBadgeState(BadgeGroup::League, "League", badges->CheckLeagueBadge(int(LeagueTarget::All))); // a day may have completed one
    Badge->SetActive(badges->GetBadgeState(BadgeGroup::League, "League"));
}

static void OpenLeagueHub()
{
    BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::LeagueHub, New<ScreenInfo>(ScreenInfo{{"tabOpenIndex", 1}}));
}

void HomeScreenLeagueRank::OnClickLeagueRankButton()
{
    const Ref<TutorialController>& tutorial = TutorialController::Instance();
    if (PlayerInfoScript::League().CurrentLeagueLevel() == 1 && tutorial && !tutorial->IsBlockComplete("NewPlayerLeagueR42") &&
        !tutorial->IsAnyTutorialActive()) {
        StartRoutine(LetTutorialBegin());
        return;
    }
    OpenLeagueHub();
}

// It waits until there is something to claim; until then the player may look for himself.
Routine HomeScreenLeagueRank::LetTutorialBegin()
{
    {
        const InputLock::Hold lock;
        co_await Seconds(1);
    }
    if (!TutorialController::IsTeaching()) OpenLeagueHub();
}
