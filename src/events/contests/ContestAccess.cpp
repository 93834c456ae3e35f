#include "events/contests/ContestAccess.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/SimpleMessagePopup_R44.h"
#include "factions/members/AllianceManager.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"

bool NeedsFaction(const RBEEventData& event)
{
    return event.EventType == RBEEventType::Faction &&
           (!AllianceManager::IsInFaction() || RBEManager::Instance()->IsFactionRBENotJoined(event));
}

static void OpenVipStore()
{
    RBEManager::Instance()->isAvoidBroadcasting = true; // the home would tell of the next contest first
    BottomMenuController::Instance()->OnClickButtonScreenInfo(
        MenuType::Store, New<ScreenInfo>(ScreenInfo{{"tab", std::string("Subscription")}}));
}

bool MayEnterContest(const RBEEventData& event, Callback<> join)
{
    if (event.IsUnderMaintenance) {
        Tell("!!RBE_EVENT_MAINTENANCE", "!!THIS_FUTURE_IS_UNDER_MAINTENANCE");
        return false;
    }
    if (NeedsFaction(event)) {
        RBEManager::Instance()->ShowJoinFactionWarningPopup(std::move(join));
        return false;
    }
    if (!RBEManager::IsVIPLock(event)) return true;
    const bool isVip = PlayerInfoScript::Player().isVIPActive();
    PlayErrorSound();
    SimpleMessagePopup_R44::Show({.title = ZQXLocalization::Get("!!R44_VIP_POPUP_TITLE"),
        .body = ZQXLocalization::Get(isVip ? "!!VIP_UPSELLOVERLAY_RBE_BODY_NEEDVIPLEVEL" : "!!R44_VIP_POPUP_DESCRIPT"),
        .button = ZQXLocalization::Get(isVip ? "!!R36_RBE_TOSTORE" : "!!R42_LAURELS_TAB_SUBSCRIBE_BTN"),
        .confirm = OpenVipStore});
    return false;
}

std::string RankText(int rank)
{
    return rank > 0 ? ZQXLocalization::Get("!!RANK") + " " + ZQXLocalization::GetFormattedNumber(rank)
                    : ZQXLocalization::Get("!!R44_RBE_UNRANKED");
}
