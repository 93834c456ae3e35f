#include "factions/invasion/attack/InvasionAttack.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/BattleReports.h"
#include "battle/preparation/BattleEntry.h"
#include "battle/preparation/ConsumableSelectionManager.h"
#include "battle/preparation/LineUp.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionReports.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/shared/InvasionPopupController_r28.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerItem.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

using PlaceScreen = InvasionMapSetDefensiveTeam_r28;

static GameStateData& AttackState() { return PlayerInfoScript::State(); }
static bool& IsWarningOff()
{
    return PlayerInfoScript::Player().DisableWarnings[size_t(LKPlayerData::DisableWarningType::PostMatchSetDefense)];
}

// ---- Who may

// Of what the player can see himself, only the button tells, by shaking.
static void TellWhoIsThere(const PlaceScreen& screen)
{
    const Ptr<InvasionMapNodeSlotStateData> slot = screen.CurrentSlot();
    const Ptr<InvasionUserSlotData> own = slot ? slot->CurrentOwnerSlot() : nullptr;
    if (own && own->Status == InvasionSlotStatus::Defeated) InvasionR28Util::ShowSlotIsDefeated();
    if (own && own->Status == InvasionSlotStatus::Battle) InvasionR28Util::ShowSlotIsBattling(own->Username);
}

static void TellWhyOutOfReach(const InvasionElementData_R28& city)
{
    ToastController::ShowInformationalToast(city.IsAdjacentPlayerCity()
                                                ? ZQXLocalization::Fill("!!INVASION_TOAST_ISOLATED_CITY", city.CityName())
                                                : ZQXLocalization::Get("!!INVASION_TOAST_ATTACK_ADJACENT_CITY"));
}

// As many defenders as the place wants: the battle can't do with fewer.
static bool HasOpponents(const PlaceScreen& screen)
{
    return screen.selectedOpponent && screen.selectedOpponent->MakeWrestlers(0).Count() == screen.TeamSize();
}

// ---- What the battle must know

static void DescribeAttack(PlaceScreen& screen)
{
    GameStateData& state = AttackState();
    const bool isPair = screen.TeamSize() == 2;
    state.SetActiveQuest(QuestDataManager::GetDataWithDifficulty(isPair ? "PVP_TagTeam" : "PVP_Single", 0), nullptr);
    state.InvasionBattleRetry = false;
    state.currentInvasionBattleId.clear();
    ConsumableSelectionManager::CleanSelectedConsumables(); // those of an earlier match: nobody uses any here
    state.SetInvasionBattleMode(true);
    state.PVPOpponent = state.InvasionOpponent = screen.selectedOpponent;
    LineUp::Lend(screen.GetPlayerWrestlers(), screen.selectedOpponent->MakeWrestlers(MiscParams::Instance().PVPAILevel));
    state.InvasionSlot = screen.CurrentSlot();
    state.InvasionRewardPoints.clear();
    state.JustTakenNode = state.JustTakenCity = false;
}

// ---- The server keeps the place

struct AttackedPlace {
    std::string city, node, slot;
};
static AttackedPlace PlaceOf(const InvasionMapNodeSlotStateData& slot)
{
    return {slot.NodeStateData.ElementData.ElementID(), slot.NodeStateData.NodeID, slot.SlotID};
}

void InvasionAttack::Disrupt(const char* reason)
{
    GameStateData& state = AttackState();
    if (!state.IsInvasion || !state.InvasionSlot) return;
    const AttackedPlace place = PlaceOf(*state.InvasionSlot);
    state.SetInvasionBattleMode(false);
    Multiplayer::InvasionDisruptMatch(place.city, place.node, place.slot, state.currentInvasionBattleId, reason)->Execute();
}

static void OnStarted(PlaceScreen& screen, bool isAnswered, const Value&)
{
    GameStateData& state = AttackState();
    if (!isAnswered) return InvasionAttack::Disrupt("lost"); // the server may have begun it
    if (ICMultiplayer::CodeOf(ICMPMessageType::INVASION_START_MATCH) < 0) return state.SetInvasionBattleMode(false); // it has said why
    LKAnalyticsManager::TrackFactionInvasionActive(state.InvasionSlot->NodeStateData, {"attack_city", "attack_node"});
    SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::InvasionCity);
    LKAnalyticsManager::SetParametersForBattleDataTrack(-1);
    if (state.PVPOpponent) LKAnalyticsManager::SetFlagParametersForBattleDataTrack(state.PVPOpponent->flagManager, /*isPlayer=*/false);
    screen.GetComponent<BattleEntry>()->Connect(BattleConnectionManager_R50::BattleType::Pvp);
}

static void ReadyToStartMatch(PlaceScreen& screen)
{
    if (!screen.GetObject().IsActive() || !screen.CurrentSlot() || !HasOpponents(screen)) return; // the place may have fallen meanwhile
    DescribeAttack(screen);
    const AttackedPlace place = PlaceOf(*AttackState().InvasionSlot);
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::InvasionStartMatch(place.city, place.node, place.slot, screen.GetPlayerWrestlers(), Bind(&screen, &OnStarted))
            ->AlsoIfLost());
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- The button

// Whoever wins stays there.
static void WarnOfStaying(PlaceScreen& screen)
{
    using Popup = InvasionPopupController_r28;
    Popup::Show(Popup::DisplayType::PlainTextWithCheckbox, "!!INVASION_POPUP_SS_BECOME_DEFENDER_TITLE",
        {{Popup::kDescription, ZQXLocalization::Get("!!INVASION_POPUP_SS_BECOME_DEFENDER_CONTENT")},
            {Popup::kToggleShowCallback, Callback<bool>([](bool isOff) { IsWarningOff() = isOff; })},
            {Popup::kOkCallback, Callback<>([self = Ref<PlaceScreen>(&screen)] {
                 if (self) ReadyToStartMatch(*self);
             })}});
}

void InvasionAttack::Begin(PlaceScreen& screen)
{
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance(); lobby && lobby->IsPlayerJoinedRoom())
        return FBLobbyUI_R53::ShowWarningBattleLock();
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (invasions && invasions->isInvasionEnd()) return InvasionR28Util::ShowEndInvasionPopup();
    const Ptr<InvasionElementData_R28>& city = screen.InvasionElementData;
    if (!city || !screen.IsAttack() || screen.IsPreparing() || !HasOpponents(screen) || !screen.DidSelectEnough() ||
        screen.IsSelectedWrestlersInjured() || screen.IsCurrentSlotBusy() || TutorialController::IsInFirstSteps()) {
        screen.RefuseStart();
        return TellWhoIsThere(screen);
    }
    if (!city->isCanAttack) {
        screen.RefuseStart();
        return TellWhyOutOfReach(*city);
    }
    if (IsWarningOff()) ReadyToStartMatch(screen);
    else WarnOfStaying(screen);
}

void PlaceScreen::OnInvasionBattleError(int code, const std::string& text)
{
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    const AttackedPlace place = slot ? PlaceOf(*slot) : AttackedPlace();
    SimplePopupController::Instance()->ShowServerErrorMessage(ZQXLocalization::Get("!!ERROR_MATCH_START"),
        Format(ZQXLocalization::Get(text), place.city, place.node, place.slot), std::to_string(code));
    RefreshCurrentSlotUI();
}
