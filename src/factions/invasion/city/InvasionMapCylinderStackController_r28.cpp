#include "factions/invasion/city/InvasionMapCylinderStackController_r28.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/map/InvasionTakeOverCityController_R28.h"
#include "factions/invasion/shared/InvasionPopupController_r28.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"

DESCRIBE(InvasionMapCylinderStackController_r28) { TEMPLATE("Prefabs/frontEnd_invasion_cylinder_r28"); }

static std::string GetCityName()
{
    const Ref<InvasionMapCylinderStackController_r28> city = FindScreen<InvasionMapCylinderStackController_r28>();
    return city && city->City() ? city->City()->CityName() : "";
}
static const ScreenFacts s_facts("frontEnd_invasion_cylinder_r28", {.barWhenLeft = TitleBarStays::WhenScreenComes, .title = &GetCityName});

static Ref<InvasionMapCylinderController_r28> CityMap() { return InvasionMapCylinderController_r28::Instance(); }
static Ptr<InvasionMapData_R28> OwnMap() { return PlayerInfoScript::Instance()->invasionMapData_R28; }
static void TellOfNode(const char* key, const InvasionMapNodeStateData& node)
{
    if (node.MapNodeLayout) Toast(key, ZQXLocalization::Get(node.MapNodeLayout->Title));
}

// ---- The stack

Routine InvasionMapCylinderStackController_r28::PushRoutine(Ptr<ScreenInfo> info)
{
    type = info->TryGet<MenuType>("MenuType");
    mInvasionElementData = info->TryGet<Ptr<InvasionElementData_R28>>("InvasionElementData");
    if (mInvasionElementData) {
        PopulateMap();
        CheckTakenOver();
        RestartInvasionUnderConstructionTimer();
    }
    if (const Ref<BottomMenuController> menu = BottomMenuController::Instance())
        menu->ShowSingleMenu(type, /*hideCurrent=*/false, /*ignoreInputLock=*/true);
    co_await NextFrame();
}

void InvasionMapCylinderStackController_r28::PopulateMap()
{
    const Ref<InvasionMapCylinderController_r28> map = CityMap();
    if (!map) return;
    map->ShowInvasionCylinder();
    map->Populate(mInvasionElementData);
    if (map->CylinderSpinScript) map->CylinderSpinScript->useTouchInput = true;
}

Routine InvasionMapCylinderStackController_r28::PopRoutine()
{
    TakenTimeCountdown.Stop();
    checkUnderConstructionIE.Stop();
    mInvasionElementData = nullptr;
    if (const Ref<InvasionMapCylinderController_r28> map = InvasionMapCylinderController_r28::Existing()) map->CloseInvasionMap();
    return StackBaseController::PopRoutine();
}

// The panel of a node may have taken the whole way back already.
void InvasionMapCylinderStackController_r28::Back()
{
    if (UIManager::Instance()->IsIdle()) StackBaseController::Back();
}

void InvasionMapCylinderStackController_r28::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    using Self = InvasionMapCylinderStackController_r28;
    Follow(this, onStartInvasionBattle, &Self::OnSlotDataChange);
    Follow(this, onEndInvasionBattle, &Self::OnSlotDataChange);
    Follow(this, onInvasionDoneSetDefenseSlot, &Self::OnDefenseSlotChange);
    Follow(this, onInvasionDoneRemoveDefenseSlot, &Self::OnDefenseSlotChange);
    Follow(this, onTakeOverEmptyCitySuccess, &Self::OnTakeOverEmptyCitySuccess);
    Follow(this, onCityTakenByAnotherTeamError, &Self::OnCityTakenByAnotherProcess);
    Follow(this, onUpdateSingleBattleMapData, &Self::OnUpdateSingleBattleMapDataChange);
    Follow(this, onGetMapDataSuccess, &Self::OnNewMap);
}

void InvasionMapCylinderStackController_r28::OnAppPause(bool paused)
{
    if (!paused && mInvasionElementData) RestartInvasionUnderConstructionTimer();
}

// ---- The city falls

void InvasionMapCylinderStackController_r28::CheckTakenOver()
{
    InvasionElementData_R28& city = *mInvasionElementData;
    GameStateData& state = PlayerInfoScript::State();
    const std::string own = FactionInvasionManager_R28::TeamId();
    if (FactionInvasionManager_R28::CurrentPhase() != InvasionPhase::Battling || city.IsDuringSetDefenseMode() || own.empty()) return;
    if (city.IsDefenseTeamEmpty() && city.owner_team_id != own && !city.IsTakenOver()) {
        if (city.isCanAttack) Multiplayer::ExecuteWithBlocking(Multiplayer::TakeOverEmptyCity(city.ElementID()));
    } else if (city.IsTakenOver() && state.JustTakenCity && city.owner_team_id_tmp == own) {
        state.JustTakenCity = false;
        InvasionTakeOverCityController_R28::Show(mInvasionElementData, TakeOverDisplayType::TakenFinalNode);
        TakenTimeCountdownProcess();
    } else if (std::exchange(state.JustTakenNode, false)) TellFallenNode();
}

void InvasionMapCylinderStackController_r28::TellFallenNode()
{
    const Ptr<InvasionMapNodeSlotStateData>& last = PlayerInfoScript::State().InvasionSlot;
    if (!last || last->Coordinates().ElementIndex != mInvasionElementData->element_index ||
        last->Coordinates().TeamPosition != mInvasionElementData->team_position)
        return;
    const Ptr<InvasionMapNodeStateData> node = mInvasionElementData->GetNode(last->NodeStateData.NodeID);
    if (node && node->IsTakenOver()) TellOfNode("!!INVASION_NOTICE_NODE_NUMBER_DEFEATED", *node);
}

void InvasionMapCylinderStackController_r28::TakenTimeCountdownProcess()
{
    const int64_t left = std::max<int64_t>(0, mInvasionElementData->ClientTakenTime() - TFUtils::ServerTimeUtc().ToUnix());
    PlayerInfoScript::State().CityTakenTime.Set(mInvasionElementData->ElementID(), int(left));
    PlayerInfoScript::Instance()->SaveLK();
    TakenTimeCountdown.Stop();
    if (left > 0 && mInvasionElementData->IsTakenOver()) TakenTimeCountdown = StartRoutine(CR_TakenTimeCountdown(double(left)));
}

Routine InvasionMapCylinderStackController_r28::CR_TakenTimeCountdown(double seconds)
{
    co_await RealSeconds(seconds);
    const std::string own = FactionInvasionManager_R28::TeamId();
    const Ptr<InvasionElementData_R28>& city = mInvasionElementData;
    const bool isOurs = city && (city->owner_team_id == own || city->owner_team_id_tmp == own); // others may have snatched it
    if (isOurs) InvasionTakeOverCityController_R28::Show(city, TakeOverDisplayType::TakenCity);
}

void InvasionMapCylinderStackController_r28::OnTakeOverEmptyCitySuccess(const Value&)
{
    if (!mInvasionElementData) return;
    InvasionTakeOverCityController_R28::Show(mInvasionElementData, TakeOverDisplayType::TakenFinalNode);
    TakenTimeCountdownProcess();
}

void InvasionMapCylinderStackController_r28::OnCityTakenByAnotherProcess()
{
    InvasionPopupController_r28::Show(InvasionPopupController_r28::DisplayType::PlainText, "!!INVASION_POPUP_CITY_IS_DOWN_TITTLE",
        {{"description", ZQXLocalization::Get("!!INVASION_POPUP_CITY_IS_DOWN_CONTENT")}});
}

// ---- It is being rebuilt

void InvasionMapCylinderStackController_r28::RestartInvasionUnderConstructionTimer()
{
    checkUnderConstructionIE.Stop();
    if (mInvasionElementData->IsUnderContructor()) checkUnderConstructionIE = StartRoutine(CheckUnderConstruction());
}

Routine InvasionMapCylinderStackController_r28::CheckUnderConstruction()
{
    while (mInvasionElementData && mInvasionElementData->frozen_expire >= TFUtils::ServerTimeUtc().ToUnix()) co_await RealSeconds(1);
    if (!mInvasionElementData) co_return;
    mInvasionElementData->UpdateAttackStatusForAllNodes();
    ICMultiplayerEvent::onUpdateSingleBattleMapData(mInvasionElementData->ElementID());
}

void InvasionMapCylinderStackController_r28::OnUpdateSingleBattleMapDataChange(const std::string& elementId)
{
    if (!mInvasionElementData || elementId != mInvasionElementData->ElementID()) return;
    const InvasionElementData_R28& city = *mInvasionElementData;
    if (const Ref<InvasionMapCylinderController_r28> map = CityMap()) {
        map->RefreshAllNodesData();
        map->RefreshMapVisualForAll();
    }
    RestartInvasionUnderConstructionTimer();
    if (!city.IsUnderContructor() || city.IsDefenseTeam()) return;
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!INVASION_POPUP_CITY_DEFEATED_TITTLE"),
        ZQXLocalization::Fill("!!INVASION_POPUP_CITY_DEFEATED_CONTENT", city.OwnerTeamName(), city.CityName()) + "\n",
        [] { DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.invasion"); },
        ZQXLocalization::Get("!!CONTINUE"));
}

// ---- What others do there

void InvasionMapCylinderStackController_r28::OnSlotDataChange(const Ptr<InvasionMapBattleSlotData_R28>& battle)
{
    const Ref<InvasionMapCylinderController_r28> map = CityMap();
    if (!map || !mInvasionElementData || battle->element_id != mInvasionElementData->ElementID()) return;
    map->RefreshAllNodesData(); // the next nodes may have opened
    map->RefreshMapVisualForAll();
}

void InvasionMapCylinderStackController_r28::OnDefenseSlotChange(const InvasionSlotCoordinates& place)
{
    if (!mInvasionElementData || place.TeamPosition != mInvasionElementData->team_position ||
        place.ElementIndex != mInvasionElementData->element_index)
        return;
    const std::string id = std::to_string(place.NodeIndex);
    const Ptr<InvasionMapNodeStateData> node = mInvasionElementData->GetNode(id);
    const Ref<InvasionMapSetDefensiveTeam_r28> places = FindOnStack<InvasionMapSetDefensiveTeam_r28>();
    const bool isFull = node && node->MapNodeLayout && node->FilledDefenseSlots() == node->MapNodeLayout->SlotCount;
    if (isFull && places && places->MapNodeState && places->MapNodeState->NodeID == id)
        StartRoutine(QueueTopScreenAndShowMessage(place.NodeIndex));
    if (const Ref<InvasionMapCylinderController_r28> map = CityMap()) map->RefreshNodeData(id);
}

// Nothing is left to do there: back to the city.
Routine InvasionMapCylinderStackController_r28::QueueTopScreenAndShowMessage(int nodeIndex)
{
    constexpr double kLongestWait = 5; // s
    {
        const InputLock::Hold lock;
        co_await Seconds(1.5);
    }
    if (!FindOnStack<InvasionMapSetDefensiveTeam_r28>()) co_return; // the player has gone by himself
    UIManager::Instance()->QueuePopToScreen<InvasionMapCylinderStackController_r28>();
    const double end = Clock::Real() + kLongestWait;
    while (!(UIManager::Instance()->IsIdle() && UIManager::Instance()->TopScreen().get() == this))
        if (Clock::Real() > end) co_return;
        else co_await NextFrame();
    const Ref<InvasionMapCylinderController_r28> map = CityMap();
    if (!map || !mInvasionElementData) co_return;
    map->ShowInvasionCylinder();
    map->MoveToSelectNode(nodeIndex);
    co_await Seconds(0.5);
    const Ptr<InvasionMapNodeStateData> node = mInvasionElementData ? mInvasionElementData->GetNode(std::to_string(nodeIndex)) : nullptr;
    if (node) TellOfNode("!!INVASION_NOTICE_NODE_NUMBER_DEFENDED", *node);
}

// The server has sent the whole map anew, with another record of this city.
void InvasionMapCylinderStackController_r28::OnNewMap()
{
    const Ptr<InvasionElementData_R28> city =
        mInvasionElementData && OwnMap() ? OwnMap()->GetInvasionElementData(mInvasionElementData->ElementID()) : nullptr;
    if (!city) return;
    mInvasionElementData = city;
    if (const Ref<InvasionMapCylinderController_r28> map = CityMap()) map->TakeNewState(city);
    RestartInvasionUnderConstructionTimer();
}
