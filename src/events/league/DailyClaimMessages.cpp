// The daily claim: the server settles what it brings, and hands it over once the player has seen it.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/ScreenQueries.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"
#include "events/calendar/CalendarRequests.h"
#include "events/calendar/HomeDailyRewardButton_R52.h"
#include "events/league/DailyClaimRewardPopupManager_R52.h"
#include "events/SeasonEvents.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"

using Type = ICMPMessageType;

static void EndPending()
{
    Preferences::Delete(DailyClaim::kPending);
    TFUtils::SavePlayerPrefs();
    HomeDailyRewardButton_R52::Refresh();
}

static void OnClaimed(Type type, MessageCursor data)
{
    const Ref<DailyClaimRewardPopupManager_R52> popup = FindOnStack<DailyClaimRewardPopupManager_R52>();
    if (!ICMultiplayer::IsRefused(type)) {
        if (popup && data.Current().IsMap()) popup->LoadFromDict(data.Current());
        return;
    }
    if (ICMultiplayer::CodeOf(type) != int(LarkspurErrorCode::REWARDS_IS_EMPTY)) return;
    if (popup) popup->ClosePopup();
    Multiplayer::GetAutoClaimReward()->Execute(); // an earlier claim may wait for it
}
static void OnCached(Type type, MessageCursor data)
{
    const Ref<DailyClaimRewardPopupManager_R52> popup = FindOnStack<DailyClaimRewardPopupManager_R52>();
    if (!ICMultiplayer::IsRefused(type) && popup && data.Current().IsMap()) popup->LoadFromDict(data.Current());
}
static void OnHandedOver(Type type, MessageCursor)
{
    if (!ICMultiplayer::IsRefused(type) || ICMultiplayer::CodeOf(type) != int(LarkspurErrorCode::REWARDS_CACHE_NOT_FOUND)) return;
    EndPending(); // there is nothing left to hand over
    ICMultiplayer::Instance()->StartRoutine(ICMultiplayer::Instance()->BackToHomeScreenRoutine());
}
static void OnBadging(MessageCursor)
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->UpdateDailPVEBadgeAfterAutoClaim();
        badges->SetBadgeState(BadgeGroup::DailyMission, "DailyMissionDailyReset", false);
        ICMultiplayerEvent::onDailyMissionBadgeChanged(badges->UpdateDailyMissionBadges());
    }
    EndPending();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::CLAIM_AUTO_CLAIM_REWARD, OnClaimed);
    hub.On(Type::GET_CACHED_DAILY_REWARDS, OnCached);
    hub.On(Type::GET_AUTO_CLAIM_REWARD, OnHandedOver);
    hub.On(Type::DAILY_CLAIM_BADGING, Granted(OnBadging));
});
