#include "factions/home/FindHealthyFactionManager_R47.h"

#include "app/home/ScreenQueries.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "factions/FactionEvents.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceMessages.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/FactionRequests.h"
#include "factions/members/FactionSearchController.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FindHealthyFactionManager_R47)
{
    TEMPLATE("Prefabs/frontEnd_find_Healthy_Faction_r47");
    BUTTONS(OnClickClose)
}

static bool FoundNothing(ICMPMessageType type)
{
    const auto code = LarkspurErrorCode(ICMultiplayer::CodeOf(type));
    return code == LarkspurErrorCode::FIND_HEALTHY_FACTION_DATA_NOT_FOUND ||
           code == LarkspurErrorCode::FAKE_JOIN_HEALTHY_FACTION_DATA_NOT_FOUND;
}

// [faction, name, since when its channel counts]
static void ProcessHandleJoinHealthyFaction(ICMPMessageType type, MessageCursor data)
{
    const Ref<FindHealthyFactionManager_R47> finder = FindOnStack<FindHealthyFactionManager_R47>(); // he may have closed it, and gone on
    if (FoundNothing(type)) {
        if (finder) UIManager::Instance()->QueuePopToScreen<FactionSearchController>(); // he may choose one himself
        return;
    }
    AllianceProcessResult result = AllianceProcessResult::SuccessJoinAlliance;
    if (AllianceMessages::HasFailed(type)) {
        result = AllianceMessages::GetfactionErrorCode(ICMultiplayer::CodeOf(type));
    } else {
        const AllianceMessages::Payload values(data);
        AllianceManager::Instance()->JoinAlliance(values.Text(0), ToLimited(values[2]));
    }
    ICMultiplayerEvent::onProcessPlayerAlliance(result);
    if (finder && result != AllianceProcessResult::SuccessJoinAlliance) finder->OnRefused();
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
    Multiplayer::JoinHealthyFaction()->IfLost(Bind(this, [](Self& self, bool) { self.OfferRetry(); }))->Execute();
}

void FindHealthyFactionManager_R47::OfferRetry()
{
    if (!FindOnStack<FindHealthyFactionManager_R47>()) return; // he has closed it
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
        ZQXLocalization::Get("!!SERVER_RESPONSE_REQUEST_TIMEOUT"), Bind(this, &FindHealthyFactionManager_R47::CallAPIJoinHealthyFaction),
        ZQXLocalization::Get("!!BUTTON_RETRY"), SimplePopupController::PopupPriority::Normal, /*ignoreBackButton=*/false,
        /*showClose=*/true, Bind(this, &FindHealthyFactionManager_R47::OnClickClose));
}

void FindHealthyFactionManager_R47::OnRefused()
{
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!FACTION_FINDER_TITLE"),
        ZQXLocalization::Get("!!FACTION_FINDER_NOTHING"), Bind(this, &FindHealthyFactionManager_R47::OnClickClose));
}
