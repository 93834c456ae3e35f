#include "events/contests/RBEEventTile_R44.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/ClaimableMilestones_R44.h"
#include "events/contests/ContestAccess.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/EventRequests.h"
#include "events/contests/MilestoneOffers.h"
#include "events/contests/MilestoneProgress_R44.h"
#include "events/contests/RBEBroadcastingController_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboardController_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "items/tiles/ItemManager.h"
#include "items/tiles/RewardTileScript.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/BadgeScript_R51.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"

DESCRIBE(RBETileVipInfo_R44) { FIELDS(vipReqText, vipReqDesc) }
DESCRIBE(RBETileEnded_R44) { FIELDS(rbeRank) }
DESCRIBE(RBEEventTile_R44)
{
    FIELDS(rbeBanner, rbeName, rbeType, timerText, eventTypeColorNormal, eventTypeColorVIP)
    OPTIONAL_FIELDS(gradientBG, rbeIcon, vipLevelImg, maintenanceSection, joinFactionGroup, badgeIcon, rankGroup, rankText, claimGroup,
        milestoneProgress, vipGroup, endedGroup, eventIconVIPSprite, claimSound, grandPrize, grandPrizeIcon)
    BUTTONS(OnEventClick, ClaimReward, OnClickGotoStore, OnClickSubsButton, OnClickViewResult, OnClickViewPrizeWall, OnClickJoinFaction)
}

void RBETileVipInfo_R44::Populate(const RBEEventData& event)
{
    const bool isLocked = RBEManager::IsVIPLock(event);
    GetObject().SetActive(isLocked);
    if (!isLocked) return;
    Write(vipReqText, ZQXLocalization::Fill("!!R44_VIP_MAIN_TITLE", event.VipReq));
    Write(vipReqDesc, ZQXLocalization::Get("!!R44_VIP_MAIN_DESCRIPT"));
}

void RBETileEnded_R44::Populate(const Ptr<RBEUser>& progress)
{
    GetObject().SetActive(true);
    Write(rbeRank, RankText(progress ? progress->Rank : 0));
}

// ---- What it shows

void RBEEventTile_R44::Populate(const Ptr<RBEEventData>& rbeData, OpenInfo openInfo, const Look& look)
{
    const bool isOther = eventData != rbeData;
    eventData = rbeData;
    m_openInfo = std::move(openInfo);
    m_look = look;
    if (!eventData) return;
    user = RBEManager::Instance()->GetRBEUser(eventData->ID);
    if (isOther) ShowBase();
    ShowStatus();
    ShowTime();
    ShowBadge();
}

void RBEEventTile_R44::RefreshRBE() { Populate(eventData, m_openInfo, m_look); }

void RBEEventTile_R44::ShowBase()
{
    Write(rbeName, eventData->EventName());
    const bool isForFactions = eventData->EventType == RBEEventType::Faction;
    Write(rbeType, ZQXLocalization::Get(isForFactions ? "!!R44_RBELABEL_FACTION" : "!!R44_RBELABEL_INDIVIDUAL"));
    if (rbeType) rbeType->SetColor(isForFactions || eventData->VipReq >= 1 ? eventTypeColorVIP : eventTypeColorNormal);

    ContestPictures::Show(eventData->EventHubBannerTexture, rbeBanner, m_poster);
    ContestPictures::Show(eventData->GradientBG, gradientBG, m_gradient);
    Switch(vipLevelImg, eventData->VipReq >= 1);
    if (eventData->VipReq < 1) ContestPictures::Show(eventData->EventIcon, rbeIcon, m_icon);
    else {
        if (rbeIcon) rbeIcon->SetSprite(eventIconVIPSprite);
        if (vipLevelImg) VipUltil_R25::SetVipLevelNumber(vipLevelImg, eventData->VipReq);
    }
}

void RBEEventTile_R44::ShowStatus()
{
    for (const Ref<SceneObject>& part : {maintenanceSection, joinFactionGroup}) Switch(part, false);
    Switch(claimGroup, false);
    Switch(milestoneProgress, false);
    Switch(vipGroup, false);
    Switch(endedGroup, false);
    const RBE_STATUS status = eventData->EventStatus();
    const bool isClosed = NeedsFaction(*eventData) || RBEManager::IsVIPLock(*eventData);
    const bool showsRank = user && status == RBE_STATUS::RUNING && !isClosed && !m_look.onlyShowBaseInfo;
    Switch(rankGroup, showsRank);
    if (showsRank) Write(rankText, RankText(user->Rank));
    const Ptr<RewardEntry> prize = m_look.showGrandPrize && user ? user->GetChaseReward() : nullptr;
    Switch(grandPrize, bool(prize));
    if (grandPrizeIcon && prize) ItemManager::LoadRewardIcon(grandPrizeIcon, *prize);
    if (m_look.onlyShowBaseInfo) return;
    if (status == RBE_STATUS::RUNING) ShowRunning();
    if (status == RBE_STATUS::ENDED && endedGroup) endedGroup->Populate(user);
}

// The first thing that keeps the player out, or else how far he is.
void RBEEventTile_R44::ShowRunning()
{
    if (eventData->IsUnderMaintenance) return Switch(maintenanceSection, true);
    if (NeedsFaction(*eventData)) return Switch(joinFactionGroup, true);
    if (RBEManager::IsVIPLock(*eventData)) {
        if (vipGroup) vipGroup->Populate(*eventData);
    } else if (!user) {
        Switch(maintenanceSection, true);
    } else if (claimGroup && !user->ClaimableMilestones.empty()) {
        Switch(claimGroup, true);
        claimGroup->SetDataClaimReward(user->ClaimableMilestones);
    } else if (milestoneProgress) {
        Switch(milestoneProgress, true);
        milestoneProgress->PopulateProgress(user);
    }
}

void RBEEventTile_R44::ShowBadge()
{
    Switch(badgeIcon, m_look.showBadge);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!m_look.showBadge || !badgeIcon || !badges) return;
    const bool hasPresent =
        user && !user->ClaimedSS && eventData->HasFreeCSS() && badges->GetBadgeState(BadgeGroup::RBE_FREE_SS, eventData->ID);
    if (const Ref<BadgeScript_R51> badge = badgeIcon->GetComponent<BadgeScript_R51>()) {
        badge->Deactive();
        if (hasPresent) badge->ShowFreeText();
    }
}

// ---- Time

void RBEEventTile_R44::ShowTime()
{
    const RBE_STATUS status = eventData->EventStatus();
    const bool isUpcoming = status == RBE_STATUS::UPCOMING;
    const DateTime& next = isUpcoming ? eventData->StartTime : eventData->EndTime;
    const bool counts = (isUpcoming || status == RBE_STATUS::RUNING) && next.IsSet();
    m_hasTurned = false;
    m_countdown = counts ? Countdown::Until(next.ToUnix(), Countdown::Source::ServerClock) : Countdown();
    if (m_countdown.IsSet() && m_countdown.IsOver()) m_countdown = {}; // the server lets it go on: there is no moment to wait for
    if (status == RBE_STATUS::ENDED) Write(timerText, ZQXLocalization::Get("!!ENDED"));
    else if (!m_countdown.IsSet()) Write(timerText, "");
    OnFrame();
}

void RBEEventTile_R44::OnFrame()
{
    if (m_hasTurned && !ICMultiplayer::IsBlocked()) {
        m_hasTurned = false;
        RBEManager::RefreshRBEProgress(); // whoever shows this tile draws it anew then
    }
    if (!m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    const int64_t left = m_countdown.SecondsLeft();
    const bool isUpcoming = eventData->EventStatus() == RBE_STATUS::UPCOMING;
    if (left > 0) {
        const std::string time = PlayerInfoScript::BuildSeasonDaysString(left);
        return Write(timerText, isUpcoming ? ZQXLocalization::Fill("!!CONTEST_STARTS_IN", time) : time);
    }
    const bool hasEnded = RBEEventDataManager::SecondsUntilEventEnd(eventData) <= 0;
    m_countdown = {};
    m_hasTurned = true;
    Write(timerText, hasEnded ? ZQXLocalization::Get("!!ENDED") : "");
}

// ---- Taps

void RBEEventTile_R44::OnEventClick()
{
    if (!m_openInfo || eventData->EventStatus() != RBE_STATUS::RUNING || !MayEnterContest(*eventData)) return;
    const auto answered = [self = Ref(this), event = eventData](bool success, const Value&) {
        if (self) self->OnProgress(success, event);
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetRulesBasedEventProgress(eventData->ID, answered));
}

void RBEEventTile_R44::OnProgress(bool success, const Ptr<RBEEventData>& event)
{
    if (success) return m_openInfo(event);
    if (ICMultiplayer::CodeOf(ICMPMessageType::GET_RULES_BASED_EVENT_PROGRESS) != int(LarkspurErrorCode::RBEEVENTMAINTENANCE)) return;
    Tell("!!FACTION_FEUD_MAINTENANCE", "!!THIS_FUTURE_IS_UNDER_MAINTENANCE");
    if (eventData == event) Switch(maintenanceSection, true);
}

void RBEEventTile_R44::ClaimReward()
{
    PlaySound(claimSound);
    if (!user || user->ClaimableMilestones.empty()) return;
    const auto done = [self = Ref(this), event = eventData, claimed = user->ClaimableMilestones](bool success, const Value&) {
        if (success) OfferForMilestones(claimed);
        if (self && self->eventData == event) self->RefreshRBE();
    };
    user->R44ClaimMilestoneReward(done);
}

void RBEEventTile_R44::OnClickGotoStore() { DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.store"); }
void RBEEventTile_R44::OnClickSubsButton()
{
    BottomMenuController::Instance()->OnClickButtonScreenInfo(
        MenuType::Store, New<ScreenInfo>(ScreenInfo{{"tab", std::string("Subscription")}}));
}
void RBEEventTile_R44::OnClickViewResult()
{
    if (user && RBEBroadcastingController_R44::IsAnythingLeft(*user))
        return RBEBroadcastingController_R44::ShowAllEndedRBEBroadcasting({user});
    RBELeaderboardController_R44::Open(eventData, RBELeaderboardController_R44::RBELeaderboardTab::Rewards);
}
void RBEEventTile_R44::OnClickJoinFaction() { RBEManager::Instance()->CoJoinFaction(); }
