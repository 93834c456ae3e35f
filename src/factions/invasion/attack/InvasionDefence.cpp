// InvasionMapSetDefensiveTeam_r28: what the player's own team does with a place.
#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_Tile_r28.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionRequests.h"
#include "net/RequestBuilder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"

using Preparation = InvasionMapSetDefensiveTeam_r28;

// ---- Requests. Whatever becomes of them, the place is shown as the server knows it.

void Preparation::InvasionSetDefense()
{
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    if (!slot) return;
    List<std::string> ids;
    for (const Ptr<WrestlerItem>& superstar : GetPlayerWrestlers()) ids.Add(std::string(superstar->Form->ID));
    const InvasionSlotCoordinates place = slot->Coordinates();
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::SetInvasionDefenseSlot(place.TeamPosition, place.ElementIndex, place.NodeIndex, place.SlotIndex, ids)
            ->IfLost(Bind(this, [](Preparation& self, bool) { self.RefreshCurrentSlotUI(); })));
}

void Preparation::InvasionRemoveDefense()
{
    const Ptr<InvasionMapNodeSlotStateData> slot = CurrentSlot();
    if (!slot || !slot->DefenseSlot()) return;
    const InvasionSlotCoordinates place = slot->Coordinates();
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::RemoveInvasionDefenseSlot(place.TeamPosition, place.ElementIndex, place.NodeIndex, place.SlotIndex));
}

// ---- Answers

static void RefreshOnMap(const InvasionSlotCoordinates& place)
{
    if (const Ref<InvasionMapCylinderController_r28> map = InvasionMapCylinderController_r28::Existing())
        map->RefreshNodeData(std::to_string(place.NodeIndex));
}

void Preparation::OnInvasionDoneSetDefense(const InvasionSlotCoordinates& place)
{
    if (!IsInView(place)) return;
    const Ptr<InvasionUserSlotData> defence = CurrentSlot()->DefenseSlot();
    bool& wasTold = PlayerInfoScript::Player().DisableWarnings[size_t(LKPlayerData::DisableWarningType::FirstTimeSetDefense)];
    if (defence && defence->IsOwner() && !std::exchange(wasTold, true)) InvasionR28Util::ShowFirstTimeSetDefense();
    RefreshCurrentSlotUI();
    PlaySound(Audio_SuccesfullySetDefense);
    if (const Ref<InvasionMapSetDefensiveTeam_Tile_r28> tile = CurrentTile()) tile->PlaySuccessEffect();
    RefreshOnMap(place);
}

void Preparation::OnInvasionDoneRemoveDefense(const InvasionSlotCoordinates& place)
{
    if (!IsInView(place)) return;
    RefreshCurrentSlotUI();
    RefreshOnMap(place);
}

// ---- Refusals

enum class Afterwards { Nothing, Refresh, GoHome };

static const struct DefenceRefusal {
    HubEvent<>& event;
    const char *title, *content; // none: nothing is said
    Afterwards after = Afterwards::Refresh;
} kDefenceRefusals[] = {
    {ICMultiplayerEvent::onInvasionSeasonDataNotFound, "!!ERROR_INVASION_INVASIONSEASONDATANOTFOUND_TITTLE",
        "!!ERROR_INVASION_INVASIONSEASONDATANOTFOUND_CONTENT", Afterwards::Nothing},
    {ICMultiplayerEvent::onInvasionUserDataNotFound, "!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_TITTLE",
        "!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_CONTENT", Afterwards::Nothing},
    {ICMultiplayerEvent::onWrestlerInjured, "!!ERROR_INVASION_WRESTLERINJURED_TITTLE", "!!ERROR_INVASION_WRESTLERINJURED_CONTENT",
        Afterwards::Nothing},
    {ICMultiplayerEvent::onCannotAcquireLock, "!!ERROR_INVASION_CANNOTACQUIRELOCK_TITTLE", "!!ERROR_INVASION_CANNOTACQUIRELOCK_CONTENT"},
    {ICMultiplayerEvent::onDefensiveSlotIsNotEmpty, "!!INVASION_POPUP_DEFENSIVE_TEAM_IS_SETTED_TITLE",
        "!!INVASION_POPUP_DEFENSIVE_TEAM_IS_SETTED_CONTENT"},
    {ICMultiplayerEvent::onPlayerNotPrivileges, "!!INVASION_POPUP_DEFENSIVE_TEAM_IS_SETTED_TITLE",
        "!!INVASION_POPUP_DEFENSIVE_TEAM_IS_SETTED_CONTENT"},
    {ICMultiplayerEvent::onWrestlerIsInAnotherSlot, "!!ERROR_INVASION_WRESTLERISINANOTHERSLOT_TITTLE",
        "!!ERROR_INVASION_WRESTLERISINANOTHERSLOT_CONTENT"},
    {ICMultiplayerEvent::onInvasionElementDataNotFound, "!!ERROR_INVASION_INVASIONELEMENTDATANOTFOUND_TITTLE",
        "!!ERROR_INVASION_INVASIONELEMENTDATANOTFOUND_CONTENT"},
    {ICMultiplayerEvent::onInvasionTeamDataNotFound, "!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_TITTLE",
        "!!ERROR_INVASION_INVASIONSEASONDATANOTFOUND_CONTENT", Afterwards::GoHome},
    {ICMultiplayerEvent::onSetDefenseGeneralError, nullptr, nullptr},
};

static void FollowUp(const Ref<Preparation>& screen, Afterwards after)
{
    if (after == Afterwards::Refresh && screen) screen->RefreshCurrentSlotUI();
    if (after == Afterwards::GoHome && BottomMenuController::HasInstance()) BottomMenuController::Instance()->BackToHomeMenu();
}

void Preparation::ListenToDefence()
{
    Follow(this, ICMultiplayerEvent::onInvasionDoneSetDefenseSlot, &Preparation::OnInvasionDoneSetDefense);
    Follow(this, ICMultiplayerEvent::onInvasionDoneRemoveDefenseSlot, &Preparation::OnInvasionDoneRemoveDefense);
    for (const DefenceRefusal& refusal : kDefenceRefusals)
        Follow(this, refusal.event, [&refusal](Preparation& self) {
            const Callback<> then = [screen = Ref<Preparation>(&self), after = refusal.after] { FollowUp(screen, after); };
            if (refusal.title) InvasionR28Util::Show(refusal.title, ZQXLocalization::Get(refusal.content), then);
            else then();
        });
}
