#include "events/contests/RBEEventInfoTile_R44.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestAccess.h"
#include "events/contests/PageSelectedManager_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventTile_R44.h"
#include "events/contests/RBELeaderboardController_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBERewardsController.h"
#include "events/contests/RBEUser.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(RBEInfoButton_R44) { FIELDS(disableOverlayButton, buttonComponent) }
DESCRIBE(RBEEventInfoTile_R44)
{
    FIELDS(eventTile, milestoneCount, userRank, milestoneButton, leaderboardButton, prizewallButton, lootButton)
    OPTIONAL_FIELDS(blogButton, earnPointGroup, earnPoint, earnPointIcon, BadgeMilestoneIcon, BadgeRankIcon, BadgePrizeIcon, BadgeLootIcon,
        arrowButtonGroup, pageSelect)
    BUTTONS(OnClickRBEMilestone, OnClickRBELeaderboard, OnClickBlog, OnClickPrizeWall, OnClickLoot, OnClickNextPage, OnClickPreviousPage)
}

void RBEInfoButton_R44::OnDiableButton(bool disabled)
{
    Switch(disableOverlayButton, disabled);
    if (buttonComponent) buttonComponent->SetInteractable(!disabled);
}

// The address comes from a table: it may lead into the web, and nowhere else.
static bool IsWebAddress(std::string_view address) { return address.starts_with("https://") || address.starts_with("http://"); }

void RBEEventInfoTile_R44::Populate(const Ptr<RBEEventData>& event, const Ptr<RBEEventData>& parent)
{
    mEvent = event;
    user = RBEManager::Instance()->GetRBEUser(event->ID);
    eventTile->Populate(event, nullptr);
    Write(milestoneCount, user ? Grouped(user->CurrentMilestoneIndex()) + "/" + Grouped(user->MilestoneCount()) : "--");
    Write(userRank, RankText(user ? user->Rank : 0));
    ShowEarned(parent);
    ShowBadges();
    Switch(blogButton, IsWebAddress(event->BlogUrl));
    const bool isClosed = RBEManager::IsVIPLock(*event) || NeedsFaction(*event);
    for (const Ref<RBEInfoButton_R44>& button : {milestoneButton, leaderboardButton, prizewallButton, lootButton})
        if (button) button->OnDiableButton(isClosed);
}

void RBEEventInfoTile_R44::ShowEarned(const Ptr<RBEEventData>& parent)
{
    const int most = parent && user ? user->GetTotalCurrencyFeeder(parent->CurrencyID) : 0;
    Switch(earnPointGroup, most > 0);
    if (most == 0) return;
    const auto number = [](int amount) { return ZQXLocalization::GetFormattedNumber(amount); };
    Write(earnPoint, number(user->GetEarnedPoint(parent->CurrencyID)) + "/" + number(most));
    parent->LoadRBECurrencyID(earnPointIcon);
}

void RBEEventInfoTile_R44::ShowBadges()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    Switch(BadgeMilestoneIcon, badges && user && badges->CheckUnclaimedMilestoneBadge(*mEvent));
    Switch(BadgeLootIcon, badges && user && badges->CheckLootBadge(*mEvent));
    Switch(BadgeRankIcon, false);
    Switch(BadgePrizeIcon, false);
}

// ---- Its neighbours

void RBEEventInfoTile_R44::SetSelectPage(int count, int current)
{
    if (pageSelect) pageSelect->SetPageNumber(count, current);
    Switch(pageSelect, count > 1);
    Switch(arrowButtonGroup, count > 1);
}
void RBEEventInfoTile_R44::SetSelectPageCallback(Callback<> next, Callback<> previous)
{
    nextRBECallback = std::move(next);
    previousRBECallback = std::move(previous);
}
void RBEEventInfoTile_R44::OnClickNextPage() { nextRBECallback(); }
void RBEEventInfoTile_R44::OnClickPreviousPage() { previousRBECallback(); }

// ---- Ways on

void RBEEventInfoTile_R44::OnClickRBEMilestone()
{
    if (user) UIManager::Instance()->QueuePush("frontEnd_rbe_event_milestone_r44", New<ScreenInfo>(ScreenInfo{{"Event", mEvent}}));
}
void RBEEventInfoTile_R44::OnClickRBELeaderboard()
{
    if (user) RBELeaderboardController_R44::Open(mEvent);
}

void RBEEventInfoTile_R44::OnClickBlog()
{
    if (IsWebAddress(mEvent->BlogUrl) && TutorialController::IsFTUEComplete() && !TutorialController::IsTeaching())
        ShowWebPage(mEvent->BlogUrl);
}
void RBEEventInfoTile_R44::OnClickPrizeWall()
{
    if (!user) return;
    if (mEvent->PrizeWallOfferId.empty()) return RBERewardsController::Open(mEvent); // nothing is sold for it
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.store/" + mEvent->PrizeWallOfferId + "/false/false");
}
void RBEEventInfoTile_R44::OnClickLoot()
{
    if (user) BottomMenuController::Instance()->OnClickButton(MenuType::Gacha);
}
