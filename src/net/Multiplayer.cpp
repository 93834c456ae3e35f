#include "net/Multiplayer.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "factions/FactionReports.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/members/FactionRequests.h"
#include "net/ICMultiplayer.h"
#include "net/TFServerOpDummy.h"
#include "pvp/VersusRequests.h"
#include "social/FactionChatChannel.h"
#include "social/PubNubManager.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/ToastController.h"

bool Multiplayer::SendHealRequest(const WrestlerItem& wrestler, MessageCallback callback)
{
    int slots = MiscParams::Instance().HealRequestSlotCount;
    if (PlayerInfoScript::Player().HealRequestedSS.Count() >= slots) {
        ToastController::ShowInformationalToast(
            ZQXLocalization::FillTag("!!FACTION_TOAST_MAX_HELP_REQUEST", "<max>", std::to_string(slots)));
        return false;
    }
    std::string id(wrestler.Form->ID);
    if (FactionChatChannel::IsSubscribed()) {
        if (FactionChatChannel::IsHelpRequested(id) || FactionChatChannel::requestingHelp) return false;
        FactionChatChannel::requestingHelp = true;
    }
    LKAnalyticsManager::TrackAllianceHelpData("Help Request", id, wrestler.Form->Name());

    // The faction's channel allows the next request once this one shows up in it. A failed one never shows up.
    const auto allowAnother = [](bool) { FactionChatChannel::requestingHelp = false; };
    const auto answered = [=](bool success, const Value& data) {
        if (!success) allowAnother(true);
        callback(success, data);
    };
    const Ptr<TFServerOp> request =
        SendHealRequest(wrestler.UniqueId, id, TFUtils::EpochTimeUint(), wrestler.GetTimeOfRecovery(), answered);
    ExecuteWithBlocking(request->IfLost(allowAnother));
    if (PubNubManager::HasInstance()) PubNubManager::Instance()->ForceResubscribe();
    return true;
}

bool Multiplayer::ShouldCallGetVersusTourneyDataAllForRBECSS()
{
    constexpr int kLeastSecondsBetween = 5 * 60;
    static std::optional<int> s_last; // seconds of the server's clock
    if (!ICMultiplayer::tournamentPlayerDataList.empty()) return false;
    int now = TFUtils::EpochTime();
    if (s_last && now - *s_last < kLeastSecondsBetween) return false;
    s_last = now;
    return true;
}

void Multiplayer::ExecuteBlockingGetPVPData(MessageCallback callback, UnblockCallback unblockUiCallback)
{
    ExecuteWithBlocking(GetVersusTourneyDataAll(std::move(callback)), std::move(unblockUiCallback));
}

void Multiplayer::ExecuteBlockingSetAllianceStatus(const std::string& status, MessageCallback callback, UnblockCallback uiCallback)
{
    ExecuteWithBlocking(SetAllianceStatus("", status, std::move(callback)), std::move(uiCallback));
}

void Multiplayer::ExecuteBlockingGetPlayerFaction(MessageCallback callback, UnblockCallback unblockUiCallback)
{
    ExecuteWithBlocking(GetPlayerFaction(std::move(callback)), std::move(unblockUiCallback));
}

UnsentRequest Multiplayer::DebugConsole(const std::string&, MessageCallback) { return New<TFServerOpDummy>(); }
UnsentRequest Multiplayer::DebugConsoleFactionFeud(const std::string&, MessageCallback) { return New<TFServerOpDummy>(); }
