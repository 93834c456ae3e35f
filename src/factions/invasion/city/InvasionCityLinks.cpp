// Ways to a city and its places, above all back from the ring.
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "factions/invasion/arena/InvasionLinks.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"
#include "factions/invasion/city/InvasionMapCylinderStackController_r28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"

// The city where the player has fought, of the present map.
static Ptr<InvasionElementData_R28> LastAttackedCity()
{
    const Ptr<InvasionMapNodeSlotStateData>& slot = PlayerInfoScript::State().InvasionSlot;
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    return slot && map ? map->GetInvasionElementData(slot->NodeStateData.ElementData.ElementID()) : nullptr;
}

static Routine ReturnToCity(DeepLink)
{
    co_await Jump::ToInvasionMap();
    const Ptr<InvasionElementData_R28> city = LastAttackedCity();
    const Ref<InvasionMapUIController_R28> overview = FindOnStack<InvasionMapUIController_R28>();
    if (!city || !overview) co_return;
    co_await Until([overview] { return !overview || overview->isPopulateStatisticDone(); });
    co_await Jump::UntilCalm();
    if (!overview) co_return;
    PlayerInfoScript::Instance()->curInvasionElementData_R28 = city;
    overview->DeeplinkInvadeCity();
    co_await Jump::UntilCalm(); // it stays on the map when the city is out of reach by now
}

static Routine ReturnToPlaces(DeepLink link)
{
    co_await ReturnToCity(link);
    const GameStateData& state = PlayerInfoScript::State();
    const Ref<InvasionMapCylinderController_r28> map = InvasionMapCylinderController_r28::Existing();
    if (!state.InvasionSlot || !map || !FindOnStack<InvasionMapCylinderStackController_r28>()) co_return;
    map->OpenDefenseDetailInfoPopup(TFUtils::GetIntValue(state.InvasionSlot->NodeStateData.NodeID), state.InvasionBattleRetry);
}

static const DeepLinkTarget s_city("", &ReturnToCity, DeepLinkTarget::Location::InvasionCity),
    s_places("invasion_map_node", &ReturnToPlaces, DeepLinkTarget::Location::InvasionMapNode);
