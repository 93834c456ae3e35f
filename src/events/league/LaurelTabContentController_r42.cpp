#include "events/league/LaurelTabContentController_r42.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "events/league/HubPageContent.h"
#include "events/league/LaurelTabScrollerRewardTileCellView.h"
#include "events/league/LeagueRequests.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "events/SeasonEvents.h"
#include "gacha/GachaEventData.h"
#include "items/CurrencyData.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/effects/IconFlight.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(LaurelLootBar)
{
    FIELDS(root, glow, icon, slider, amount)
    OPTIONAL_FIELDS(progressGlow, itemJump)
}

DESCRIBE(LaurelTabContentController_r42)
{
    FIELDS(scroller, rewardTile, rewardClaimableTile, rewardHeader, rowHeight, points, timer, pointsIcon, nonSubscriberHeader, normalLoot,
        premiumLoot)
    OPTIONAL_FIELDS(subscriberHeader, lootBadge, lootReady, ticketSide, ticketOffer)
    BUTTONS(OnSubscribeClicked, OnLaurelLootClicked, OnCurrencyClicked)
}

// ---- Coming and going

void LaurelTabContentController_r42::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    Follow(this, onLeagueDataUpdated, &LaurelTabContentController_r42::OnLeagueDataUpdated);
    Follow(this, onLeagueDataIsNotUpdated, &LaurelTabContentController_r42::OnLeagueDataIsNotUpdated);
    Follow(this, onManagerRewardLootBadgeChanged, &LaurelTabContentController_r42::OnLaurelLootButtonBadgeChanged);
    if (const Ref<PlayerVipInfoManager>& vip = PlayerVipInfoManager::Instance())
        Follow(this, vip->onCheckVipAndSubscriptiveStatusOfPlayer, &LaurelTabContentController_r42::OnMembershipChecked);
    m_timer.Restart();
}
void LaurelTabContentController_r42::OnDisabled()
{
    isBlockPopulateData = false; // what would have ended it has stopped with the page
}

void LaurelTabContentController_r42::OnFrame()
{
    if (playerLaurelManger)
        m_timer.OnFrame(
            playerLaurelManger->endDate, {playerLaurelManger->LastLaurelUpdateCalled, playerLaurelManger->TotalLaurelUpdateCalled}, timer);
}

void LaurelTabContentController_r42::OnMembershipChecked(bool)
{
    if (!playerLaurelManger || nonSubscriberHeader->IsActive() != playerLaurelManger->isSubscribed()) return;
    OnLeagueDataUpdated();
    PlayerInfoScript::League().GetLeagueData(/*isForce=*/false); // a season ticket opens what was reached without it
}

void LaurelTabContentController_r42::OnLeagueDataUpdated()
{
    m_timer.Restart();
    if (!m_populating) m_populating = StartRoutine(PopulateWhenFree());
}
Routine LaurelTabContentController_r42::PopulateWhenFree()
{
    co_await Until([this] { return !isBlockPopulateData; });
    Populate(/*keepsPosition=*/true);
}

// ---- Showing

void LaurelTabContentController_r42::Populate(bool keepsPosition)
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardMonthlyReset", false);
    playerLaurelManger = PlayerInfoScript::League().LaurelRewardManager();
    Write(points, Grouped(playerLaurelManger->laurelPoint));
    if (const Ptr<CurrencyData>& currency = playerLaurelManger->LaurelPointCurrency(); currency && !keepsPosition)
        currency->LoadTextureToImage(pointsIcon);
    const bool isSubscribed = playerLaurelManger->isSubscribed();
    Switch(nonSubscriberHeader, !isSubscribed);
    Switch(subscriberHeader, isSubscribed);
    if (const Ptr<SubscriptionGroupData> ticket =
            SubscriptionGroupDataManager::Instance().GetData(MiscParams::Instance().LaurelRewardEventSubsID)) {
        Write(ticketSide, ZQXLocalization::Fill("!!TRACK_WITH_TICKET", ZQXLocalization::Get(ticket->Name)));
        Write(ticketOffer, ZQXLocalization::Fill("!!TRACK_TICKET", ZQXLocalization::Get(ticket->Name)));
    }
    ShowLoot(keepsPosition);
    ShowRows(keepsPosition);
}

void LaurelLootBar::Show(const Ptr<GachaEventData>& event, int64_t owned, bool glides)
{
    Switch(root, bool(event));
    isFull = false;
    if (!event) return;
    currency = event->Currency ? event->Currency->ID : "";
    if (event->Currency && (!icon->GetSprite() || icon->GetSprite()->GetName() != event->Currency->IconTexture))
        event->Currency->LoadTextureToImage(icon);
    if (glides && lastAmount < owned) PlaySound("Sounds/Coins");
    lastAmount = owned;
    const float shown = float(std::min<int64_t>(owned, event->Cost));
    slider->SetLimits(0, float(std::max(event->Cost, 1)));
    if (glides && slider->GetValue() != shown) Tween::Slide(slider, shown, 0.25f);
    else slider->SetValue(shown);
    Write(amount, Grouped(owned) + "/" + Grouped(event->Cost));
    isFull = owned >= event->Cost;
    Switch(glow, isFull);
    Switch(progressGlow, isFull);
    PlayWhile(itemJump, isFull);
}

void LaurelTabContentController_r42::ShowLoot(bool glides)
{
    const PlayerLaurelRewardEventManager& track = *playerLaurelManger;
    const int64_t premium = track.TotalLeagueGachaPremiumAmount();
    const bool showsPremium = track.isSubscribed() || premium > 0 || track.isAnyRewardClaimable(LaurelSide::Premium);
    normalLoot.Show(track.LeagueGachaNormalEvent(), track.TotalLeagueGachaNormalAmount(), glides);
    premiumLoot.Show(showsPremium ? track.LeagueGachaPremiumEvent() : nullptr, premium, glides);
    const bool canPay = track.CanPayLeagueGacha();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardLootButton", canPay);
    OnLaurelLootButtonBadgeChanged(canPay);
}

void LaurelTabContentController_r42::OnLaurelLootButtonBadgeChanged(bool shows)
{
    Switch(lootBadge, shows);
    Switch(lootReady, shows);
}

void LaurelTabContentController_r42::ShowRows(bool keepsPosition)
{
    using State = LaurelTabScrollerRewardTileData::LaurelRewardIndexState;
    const PlayerLaurelRewardEventManager& track = *playerLaurelManger;
    rows.clear();
    int firstClaimable = -1;
    for (int i = 0; i < track.MilestoneCount(); ++i) {
        const auto row = New<LaurelTabScrollerRewardTileData>();
        row->rewardIndex = i;
        row->reachPoint = track.ThresholdOf(i);
        row->isClaimable = track.isRewardClaimable(i);
        const bool isStart = i == 0 && row->reachPoint == 0;
        row->rewardIndexState = isStart ? State::First : i + 1 == track.MilestoneCount() ? State::Last : State::Middle;
        if (row->isClaimable && firstClaimable < 0) firstClaimable = i;
        rows.Add(row);
    }
    scroller->source = this;
    if (keepsPosition) return scroller->ReloadInPlace();
    scroller->Reload();
    scroller->JumpTo(std::max(firstClaimable, 0));
}

float LaurelTabContentController_r42::GetCellViewSize(RecyclingList&, int dataIndex)
{
    constexpr float kHeaderHeight = 45.5f;
    return As<LaurelTabScrollerHeaderData>(rows[size_t(dataIndex)]) ? kHeaderHeight : rowHeight;
}

Ref<RecyclingCell> LaurelTabContentController_r42::GetCellView(RecyclingList& list, int dataIndex, int)
{
    const auto milestone = As<LaurelTabScrollerRewardTileData>(rows[size_t(dataIndex)]);
    const bool isClaimable = milestone && milestone->isClaimable;
    const Ref<LaurelTabScrollerCellView> cell = As<LaurelTabScrollerCellView>(list.GetCell(!milestone    ? rewardHeader
                                                                                           : isClaimable ? rewardClaimableTile
                                                                                                         : rewardTile));
    if (isClaimable) cell->GetObject().SetName("LaurelRewardRowClaimableTile"); // a tutorial looks for it
    cell->content = this;
    cell->SetData(rows[size_t(dataIndex)]);
    return cell;
}

// ---- Taps

void LaurelTabContentController_r42::OnCurrencyClicked() { ExplainPoints(playerLaurelManger->laurelPoint); }
void LaurelTabContentController_r42::ExplainPoints(int amount) const
{
    if (const Ptr<CurrencyData>& currency = playerLaurelManger->LaurelPointCurrency())
        InventoryModalsScript::ShowGeneric({.picture = pointsIcon->GetSprite(),
            .title = currency->CurrencyNameUnlocalized(),
            .description = currency->Description,
            .amount = amount});
}

void LaurelTabContentController_r42::OnSubscribeClicked()
{
    const std::string& group = MiscParams::Instance().LaurelRewardEventSubsID;
    const Ptr<PlayerSubsData> subscription = PlayerInfoScript::Subscriptions().GetPlayerSubsData(group);
    if (subscription && !subscription->IsSubscriber()) {
        LKAnalyticsManager::location = "league_hub";
        SubscriptionOfferDetailController_r32::Open(group);
        return;
    }
    constexpr int kWidth = 350;
    UIToolTipController::Instance()->Show(nonSubscriberHeader,
        {.tailDirection = UIToolTipController::TailDirection::AutoUpDown, .fixedWidth = kWidth},
        ZQXLocalization::Get("!!R42_LAURELS_SUBSCRIBE_NOT_AVAILBLE"));
}

void LaurelTabContentController_r42::OnLaurelLootClicked()
{
    const bool isForPremium = premiumLoot.isFull && !normalLoot.isFull;
    const Ptr<GachaEventData> event =
        isForPremium ? playerLaurelManger->LeagueGachaPremiumEvent() : playerLaurelManger->LeagueGachaNormalEvent();
    if (!event) return;
    DeepLinkManager::Instance()->JumpToGacha(event->ID);
    DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
}

// ---- Claims. What they change comes with the league's data.

bool LaurelTabContentController_r42::Claim(int milestone, bool isPremium, Callback<bool> done)
{
    if (isClaiming) return false;
    isClaiming = isBlockPopulateData = true;
    const Ptr<TFServerOp> request = Multiplayer::ClaimLaurelMileStoneReward(milestone,
        Bind(this, [done](LaurelTabContentController_r42& self, bool ok, const Value&) { self.OnClaimed(ok, done); }), isPremium);
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
    return true;
}

void LaurelTabContentController_r42::OnClaimed(bool ok, const Callback<bool>& done)
{
    isClaiming = false;
    if (!IsComponentRunning()) return; // the player has left the page meanwhile
    if (ok) PlaySound("Sounds/Claim");
    else PlayerInfoScript::League().ForceUpdateData(); // how things really are
    done(ok);
    m_endingClaim.Stop();
    m_endingClaim = StartRoutine(EndClaim(ok ? 1 : 0));
}

void LaurelTabContentController_r42::Collect(const std::string& item, const Ref<Image>& icon) const
{
    for (const LaurelLootBar* bar : {&normalLoot, &premiumLoot})
        if (bar->root->IsActive() && bar->currency == item) return FlyIcons(icon, bar->icon);
    FlyIcons(icon);
}

Routine LaurelTabContentController_r42::EndClaim(float seconds)
{
    co_await Seconds(seconds);
    isBlockPopulateData = false;
}
