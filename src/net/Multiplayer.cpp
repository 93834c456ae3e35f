#include "net/Multiplayer.h"
#include "analytics/LKAnalyticsManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "net/ICMPMessageType.h"
#include "net/requests/SuperstarRequests.h"
#include "social/FactionChatChannel.h"
#include "social/PubNubManager.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"
#include "ui/ToastController.h"

bool Multiplayer::SendHealRequest(const WrestlerItem& wrestler, MessageCallback callback)
{
    int slots = MiscParams::Instance().HealRequestSlotCount;
    if (PlayerInfoScript::Player().HealRequestedSS.Count() >= slots) {
        ToastController::ShowInformationalToast(
            ReplaceAll(ZQXLocalization::Get("!!FACTION_TOAST_MAX_HELP_REQUEST"), "<max>", std::to_string(slots)));
        return false;
    }
    std::string id(wrestler.Form->ID);
    if (FactionChatChannel::IsSubscribed()) {
        if (FactionChatChannel::HasPendingHelpRequest(id) || FactionChatChannel::requestingHelp) return false;
        FactionChatChannel::requestingHelp = true;
    }
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackAllianceHelpData("Help Request", id, wrestler.Form->Name());
    ExecuteWithBlocking(ICMPMessageType::HEAL_REQUEST_SENT,
        SendHealRequest(wrestler.UniqueId, id, TFUtils::EpochTimeUint(), wrestler.GetTimeOfRecovery(), std::move(callback))
            ->IfLost([](bool) { FactionChatChannel::requestingHelp = false; }));
    if (PubNubManager::HasInstance()) PubNubManager::Instance()->ForceResubscribe();
    return true;
}

bool Multiplayer::ShouldCallGetVersusTourneyDataAllForRBECSS(bool isKnown)
{
    static int s_last = -1; // seconds of the server's clock
    if (isKnown) return false;
    int now = TFUtils::EpochTime();
    if (s_last != -1 && now - s_last < 300) return false;
    s_last = now;
    return true;
}
