// The end of contests in their news: the final ranks, and what is left to be claimed.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestAccess.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBEBroadcastingController_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboardController_R44.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RBEBroadcastingEndedEventController_R44)
{
    FIELDS(rows, endedRBEEntryTemplate, endedClaimableRBEEntryTemplate, objButtonClaim, ButtonClose)
    OPTIONAL_FIELDS(subscribeButton)
    BUTTONS(ClaimReward, OnClickSubsButton)
}
DESCRIBE(EndedRBEEntryController)
{
    FIELDS(eventName, eventRank)
    OPTIONAL_FIELDS(rbeIcon, eventIconVIPSprite, vipLevelImg)
    BUTTONS(OnClickPrizeWall, OnClickViewResult)
}
DESCRIBE(EndedClaimableRBEEntryController) { FIELDS(sectionLabel, rankLabel, listRewardGrid, pfbRewardTile) }

static Ptr<RBELeaderboardEntry> PrizeOfRank(const RBEUser& user)
{
    return user.HasClaimableLB && user.LeaderboardReward ? user.LeaderboardReward->GetCurrentLeaderboardEntry(user.Rank) : nullptr;
}

static List<Ptr<RewardEntry>> WhatIsLeft(const RBEUser& user)
{
    const Ptr<RBEEventData> event = user.Event();
    List<Ptr<RewardEntry>> rewards;
    if (!event || TFUtils::ServerTimeUtc() > event->ExpiredTime) return rewards;
    if (!user.ClaimedSS && event->HasFreeCSS()) rewards.Add(New<RewardEntry>(event->FreeCSSPosterID, 1, 0));
    if (const Ptr<RBELeaderboardEntry> prize = PrizeOfRank(user)) rewards.AddAll(prize->RewardEntries());
    for (const Ptr<RBEMilestoneEntry>& milestone : user.ClaimableMilestones) rewards.AddAll(milestone->RewardEntries());
    return rewards;
}

bool RBEBroadcastingController_R44::IsAnythingLeft(const RBEUser& ended) { return !WhatIsLeft(ended).empty(); }

// Which one suits the player; empty when he has one.
static std::string SubscriptionFor()
{
    const Ref<PlayerVipInfoManager>& vip = PlayerVipInfoManager::Instance();
    return vip ? vip->GetSubGroupLTVTargetingForRBE() : "";
}

void RBEBroadcastingEndedEventController_R44::OnClickSubsButton() { SubscriptionOfferDetailController_r32::Open(SubscriptionFor()); }

void RBEBroadcastingEndedEventController_R44::Populate(const List<Ptr<RBEUser>>& users)
{
    m_isClaiming = false;
    _cachedClaimableRBEUsers = users;
    _cachedClaimableRBEUsers.RemoveIf([](const Ptr<RBEUser>& user) { return WhatIsLeft(*user).empty(); });
    const bool isClaimable = !_cachedClaimableRBEUsers.empty();
    Switch(objButtonClaim, isClaimable);
    Switch(ButtonClose, !isClaimable);
    const bool isOfVips = users.Any([](const Ptr<RBEUser>& user) { return user->Event()->VipReq >= 1; });
    Switch(subscribeButton, !isClaimable && isOfVips && !SubscriptionFor().empty());
    Empty(rows);
    if (isClaimable) ShowRewards();
    else ShowRanks(users);
}

static void NoteAsTold(const RBEUser& user)
{
    List<std::string>& told = PlayerInfoScript::Player().ListRBETriggered;
    if (const std::string key = user.EventID + "_END"; !told.Contains(key)) told.Add(key);
}

// Told once. What is left to be claimed comes back until it was.
void RBEBroadcastingEndedEventController_R44::ShowRanks(const List<Ptr<RBEUser>>& users)
{
    for (const Ptr<RBEUser>& user : users) {
        Instantiate(endedRBEEntryTemplate, rows)->GetComponent<EndedRBEEntryController>()->Populate(user);
        NoteAsTold(*user);
    }
    PlayerInfoScript::Instance()->SaveWP();
}

void RBEBroadcastingEndedEventController_R44::ShowRewards()
{
    for (const Ptr<RBEUser>& user : _cachedClaimableRBEUsers)
        Instantiate(endedClaimableRBEEntryTemplate, rows)
            ->GetComponent<EndedClaimableRBEEntryController>()
            ->Populate(*user, WhatIsLeft(*user));
}

// ---- Claims: a request for each contest, one after the other. What they bring stands on the form already.

void RBEBroadcastingEndedEventController_R44::ClaimReward()
{
    if (std::exchange(m_isClaiming, true)) return; // a second press while it closes
    RBEManager::Instance()->ShouldShowClaimRewardAnim = false;
    ClaimNext();
}

static void CloseNews()
{
    RBEManager::Instance()->ShouldShowClaimRewardAnim = true;
    UIManager::Instance()->QueuePop<RBEBroadcastingController_R44>();
}

void RBEBroadcastingEndedEventController_R44::ClaimNext()
{
    if (_cachedClaimableRBEUsers.empty()) {
        PlaySound("Sounds/Claim");
        return CloseNews();
    }
    const Ptr<TFServerOp> request = Multiplayer::ClaimAllReward(
        _cachedClaimableRBEUsers.front()->EventID, Bind(this, &RBEBroadcastingEndedEventController_R44::OnAnswered));
    request->IfLost([](bool) { CloseNews(); }); // the next start tells what has become of it
    Multiplayer::ExecuteWithBlocking(request);
}

void RBEBroadcastingEndedEventController_R44::OnAnswered(bool success, const Value&)
{
    if (!success) { // it comes back with what is left
        Multiplayer::GetRulesBasedEventsProgress()->Execute();
        return Tell("!!R44_ERROR_CLAIMERRORTITLE", "!!R44_ERROR_CLAIMERRORBODY", &CloseNews);
    }
    constexpr int kRBEEndPopups = 2;
    _cachedClaimableRBEUsers.RemoveAt(0); // the final ranks are told next
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->ClaimingRewards(kRBEEndPopups);
    ClaimNext();
}

// ---- Rows

void EndedRBEEntryController::Populate(const Ptr<RBEUser>& user)
{
    _cachedUser = user;
    const Ptr<RBEEventData> event = user->Event();
    Write(eventName, ToUpper(event->EventName()));
    Write(eventRank, RankText(user->Rank));
    if (event->VipReq < 1) ContestPictures::Load(event->EventIcon, rbeIcon);
    else if (rbeIcon && eventIconVIPSprite) rbeIcon->SetSprite(eventIconVIPSprite);
    Switch(vipLevelImg, event->VipReq >= 1);
    VipUltil_R25::SetVipLevelNumber(vipLevelImg, event->VipReq);
}

void EndedRBEEntryController::OnClickPrizeWall()
{
    RBEManager::Instance()->isAvoidBroadcasting = true;
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.store");
}
void EndedRBEEntryController::OnClickViewResult()
{
    UIManager::Instance()->QueuePop<RBEBroadcastingController_R44>(); // it would lie above
    RBELeaderboardController_R44::Open(_cachedUser->Event(), RBELeaderboardController_R44::RBELeaderboardTab::Rewards);
}

void EndedClaimableRBEEntryController::Populate(const RBEUser& user, const List<Ptr<RewardEntry>>& rewards)
{
    Write(sectionLabel, ToUpper(user.Event()->EventName()));
    Write(rankLabel, RankText(user.Rank));
    Empty(listRewardGrid);
    for (const Ptr<RewardEntry>& reward : rewards)
        Instantiate(pfbRewardTile, listRewardGrid)->GetComponentBelow<RewardTileScript>()->Populate(reward);
}
