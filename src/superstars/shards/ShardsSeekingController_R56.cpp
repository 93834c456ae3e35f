#include "superstars/shards/ShardsSeekingController_R56.h"

#include "analytics/TrackUIData_R49.h"
#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "superstars/hub/RewardRedirectList.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/shards/ShardConvertTabController.h"
#include "superstars/shards/SuperStarShardFrameController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/HeldOfNeeded.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kRowWidth = 533;

DESCRIBE(ShardsSeekingController_R56)
{
    FIELDS(wrestlerTile, miscNotAvailableText, offerNotAvailableText, redirectList, contextualUpsell, ShowListTween)
}

void ShardsSeekingController_R56::Populate(const Ptr<WrestlerItem>& wrestler, const Ref<ShardConvertTabController>& tab)
{
    mCurrentWrestler = wrestler;
    if (!wrestler || !tab) return;
    LKAnalyticsManager::TrackUI({.screenId = "Pop_Convert_Shards",
                                    .screenName = "ShardConversionPopup",
                                    .screenType = "screen",
                                    .category = "found_in_load",
                                    .interactionType = "load",
                                    .flowName = "overshard_sink"},
        true);
    shardRequireAmount = tab->shardRequire;
    currentShardAmount = ToInt(tab->CurrentConversionShardAmount());
    wrestlerTile->Popultate(wrestler);
    PopulateShardIcon();
    PopulateMiscSection();
    PopulateOfferSection();
}

void ShardsSeekingController_R56::PopulateShardIcon()
{
    const int all = currentShardAmount + mCurrentWrestler->GetAmountOfShard();
    wrestlerTile->SetShardText(HeldOfNeeded(all, shardRequireAmount));
}

// The loot that holds him, then where the campaign and the events give his shards.
void ShardsSeekingController_R56::PopulateMiscSection()
{
    redirectList->Populate("", kRowWidth, mCurrentWrestler, false, false, true);
    redirectList->Populate(std::string(mCurrentWrestler->Form->GroupID()), kRowWidth, mCurrentWrestler, true, true, true);
    Switch(miscNotAvailableText, redirectList->GetChildCount() < 1);
    StartRoutine(WaitToUpdateScroller());
}
Routine ShardsSeekingController_R56::WaitToUpdateScroller()
{
    co_await NextFrame();
    redirectList->UpdateScrollerEnableStatus();
    PlayTween(ShowListTween);
}
void ShardsSeekingController_R56::RefreshMiscSection(int rows)
{
    Switch(miscNotAvailableText, rows < 1);
    StartRoutine(WaitToUpdateScroller());
}

void ShardsSeekingController_R56::PopulateOfferSection()
{
    using Upsell = ContextualUpsellPopupController_R45;
    DisplayOfferNotAvailable(false);
    const Ptr<UpsellTargetItem> shards =
        New<UpsellTargetItem>(UpsellTargetItem::ItemType::Shards, std::string(mCurrentWrestler->Form->SSGroup()->ShardID()));
    contextualUpsell->Setup();
    StartRoutine(contextualUpsell->PushRoutine(New<ScreenInfo>(ScreenInfo{{Upsell::PR_OFFER_ITEM, shards},
        {Upsell::PR_INCLUDED_ALTERNATIVE, 1}, {Upsell::OPEN_POPUP_KEY, Ref<ShardsSeekingController_R56>(this)}})));
}
void ShardsSeekingController_R56::DisplayOfferNotAvailable(bool shown) { Switch(offerNotAvailableText, shown); }

bool ShardsSeekingController_R56::ShouldSendAnalyticsForThisOffer(const std::string& offerID)
{
    if (offerIDSendList.Contains(offerID)) return false;
    offerIDSendList.Add(offerID);
    return true;
}

// ---- What the popup goes through

Routine ShardsSeekingController_R56::PopRoutine()
{
    contextualUpsell->PopRoutineScreen();
    co_return;
}
void ShardsSeekingController_R56::CloseScreen() { contextualUpsell->SendAnalyticsWhenClose(); }
void ShardsSeekingController_R56::OnLostFocus() { contextualUpsell->OnLostFocus(); }
void ShardsSeekingController_R56::OnFocus()
{
    contextualUpsell->OnFocus();
    if (const Ref<RosterSuperstarHubController> hub = UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>())
        hub->UpdateTokenAmountsOnDetailsTab();
}
void ShardsSeekingController_R56::OnDisabled() { redirectList->CleanTiles(); }
