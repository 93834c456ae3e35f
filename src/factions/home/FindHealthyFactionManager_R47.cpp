#include "factions/home/FindHealthyFactionManager_R47.h"

#include "app/home/ScreenQueries.h"
#include "core/ZQXLocalization.h"
#include "factions/FactionEvents.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceMessages.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/FactionRequests.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"

DESCRIBE(FindHealthyFactionManager_R47)
{
    TEMPLATE("Prefabs/frontEnd_find_Healthy_Faction_r47");
    BUTTONS(OnClickClose)
}

// [faction, name, since when its channel counts]
static void ProcessHandleJoinHealthyFaction(ICMPMessageType type, MessageCursor data)
{
    AllianceProcessResult result = AllianceProcessResult::SuccessJoinAlliance;
    if (AllianceMessages::HasFailed(type)) {
        result = AllianceMessages::GetfactionErrorCode(ICMultiplayer::CodeOf(type));
    } else {
        const AllianceMessages::Payload values(data);
        AllianceManager::Instance()->JoinAlliance(values.Text(0), values[2].To<int64_t>());
    }
    ICMultiplayerEvent::onProcessPlayerAlliance(result);
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::JOIN_HEALTHY_FACTION, ProcessHandleJoinHealthyFaction); });

Routine FindHealthyFactionManager_R47::PushRoutine(Ptr<ScreenInfo> info)
{
    CallAPIJoinHealthyFaction();
    co_await UIScreen::PushRoutine(info);
}

void FindHealthyFactionManager_R47::CallAPIJoinHealthyFaction()
{
    using Self = FindHealthyFactionManager_R47;
    const UnsentRequest request = Multiplayer::JoinHealthyFaction(Bind(this, &Self::OnAnswered));
    request->IfLost(Bind(this, [](Self& self, bool) { self.OfferRetry(); }))->Execute();
}

void FindHealthyFactionManager_R47::OfferRetry()
{
    if (!FindOnStack<FindHealthyFactionManager_R47>()) return; // he has closed it
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
        ZQXLocalization::Get("!!SERVER_RESPONSE_REQUEST_TIMEOUT"), Bind(this, &FindHealthyFactionManager_R47::CallAPIJoinHealthyFaction),
        ZQXLocalization::Get("!!BUTTON_RETRY"), SimplePopupController::PopupPriority::Normal, /*ignoreBackButton=*/false,
        /*showClose=*/true, Bind(this, &FindHealthyFactionManager_R47::OnClickClose));
}

// He may have closed this meanwhile.
void FindHealthyFactionManager_R47::OnAnswered(bool hasJoined, const Value&)
{
    if (hasJoined) return;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!FACTION_FINDER_TITLE"),
        ZQXLocalization::Get("!!FACTION_FINDER_NOTHING"), Bind(this, &FindHealthyFactionManager_R47::OnClickClose));
}
