#include "factions/boss/lobby/FBRoomDetail_R53.h"

#include "app/profile/FeatureGating.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/preparation/ConsumableSelectionManager.h"
#include "battle/preparation/ConsumableTileScript.h"
#include "battle/rules/ConsumableData.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBPlayerJoinRoomBadge_R55.h"
#include "factions/boss/lobby/FBRoomDetailSlot_R53.h"
#include "factions/boss/lobby/FBRoomSlide_R53.h"
#include "factions/boss/lobby/RoomPlaces.h"
#include "factions/boss/lobby/SlidePages.h"
#include "factions/home/FactionHomeController_r47.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/TimerScript_R53.h"

DESCRIBE(FBRoomDetail_R53)
{
    FIELDS(m_Slides, viewMyStatSlide, firstSlidePagination, m_RewardTooltip_tran, bossDiffWarningIcon, slots)
    FIELDS(foot, m_Readybtn_go, m_Unreadybtn_go, m_Leavebtn_go, startButtonPart, inviteButtonPart, startButtonLook, inviteButtonLook)
    FIELDS(m_GlobalRoomPart, m_GlobalActive_go, m_InviteTimer, battlePhaseTimer, m_ConsumablePart, lockedConsumableUI,
        consumableEmptyPrompt, consumableTiles, chatBtn)
    BUTTONS(OnClickReady, OnClickUnready, OnClickLeave, OnClickStart, OnClickInvitePlayer, OnClickGlobalRoom, OnClickConsumables)
    BUTTONS(OnClickGlobalRoomTooltip, OnClickBossDiffButton, OnClickOTRTooltip)
}

static FBLobbyManager_R53& Rooms() { return *FBLobbyManager_R53::Instance(); }
static constexpr float kNotNow = 0.7f; // how much one sees of a button that waits

void FBRoomDetail_R53::OnEnabled()
{
    if (!FBLobbyManager_R53::HasInstance()) return; // somebody only looks at the template
    Follow(this, Rooms().onInvited, [](FBRoomDetail_R53& self, const Room&) { self.UpdateInviteTimer(); });
    Follow(this, Rooms().onAvailablePlayers,
        [](FBRoomDetail_R53& self, const List<std::string>& ids) { self.ShowInviteList("available_players", ids); });
    Follow(this, Rooms().onUnavailablePlayers,
        [](FBRoomDetail_R53& self, const List<std::string>& ids) { self.ShowInviteList("not_available_players", ids); });
}

void FBRoomDetail_R53::Show(const Room& room)
{
    roomData = room;
    m_wasJoined = false;
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (events->currentBossEvent)
        battlePhaseTimer->Show(events->currentBossEvent->Phase3EndTime, Bind(this, &FBRoomDetail_R53::OnBattlePhaseOver));
    firstSlidePagination->ShowPage(0);
    ShowStaticPart();
    ShowDynamicPart();
    UpdateBossDiffWarning();
    if (Rooms().IsAbandoned()) FBLobbyUI_R53::ShowWarningAbandoned();
    if (events->playerJoinRoomBadge) events->playerJoinRoomBadge->OnShowRoomDetail(*room);
}

void FBRoomDetail_R53::OnBattlePhaseOver()
{
    Rooms().OnBattlePhaseLocked(true, FBLobbyManager_R53::PlayerAction::Unknown);
    lobbyUI->factionHomeScreen->PopulateBossTab(false);
}

// ---- The boss

void FBRoomDetail_R53::ShowStaticPart()
{
    for (const Slide slide : {Slide::ViewMyStat, Slide::ScoutingBoost, Slide::BossAbility}) m_Slides[size_t(slide)]->Populate(roomData);
    Switch(m_RewardTooltip_tran, roomData->bossItem && !roomData->bossItem->Form->Rewards.empty());
}

// Strangers are a risk from the next level on, mates from the third.
bool FBRoomDetail_R53::IsBossTooHard() const
{
    constexpr int kMatesHelp = 2; // levels
    if (!Rooms().IsPlayerJoinedRoom(roomData) || FBLobbyManager_R53::IsMatchMaking(*roomData)) return false;
    return Rooms().GetHighestBossDiffDefeated() < roomData->bossDifficulty - (roomData->isGlobal ? 0 : kMatesHelp);
}

void FBRoomDetail_R53::UpdateBossDiffWarning()
{
    Switch(bossDiffWarningIcon, IsBossTooHard());
    UIToolTipController::CloseIfOpen();
    if (!IsBossTooHard()) return;
    OnClickBossDiffButton();
    UIToolTipController::Instance()->SetActiveButtonClose(false, false); // nobody asked for it: it takes no tap away from "Ready"
}

void FBRoomDetail_R53::OnClickBossDiffButton()
{
    Explain(
        bossDiffWarningIcon, ZQXLocalization::Get(roomData->isGlobal ? "!!R53_FB_GLOBAL_BOSS_DIFF_WARNING" : "!!R53_FB_BOSS_DIFF_WARNING"));
}

void FBRoomDetail_R53::Explain(const Ref<SceneObject>& target, const std::string& text) const
{
    constexpr float kReading = 6; // s
    UIToolTipController::Instance()->Show(
        target, {.tailDirection = UIToolTipController::TailDirection::AutoUpDown, .timeout = kReading}, text);
}

// ---- Members and buttons

void FBRoomDetail_R53::ShowDynamicPart()
{
    RoomPlaces::ShowAll(
        slots, *roomData, [&](const Ref<FBRoomDetailSlot_R53>& place, const Slot& member) { place->Populate(this, member); });
    UpdateBottomUI();
    const Slot own = Rooms().GetPlayerSlot(roomData);
    Switch(m_ConsumablePart, bool(own));
    if (std::exchange(m_wasJoined, bool(own)) != bool(own) && own) {
        ConsumableSelectionManager::CleanSelectedConsumables();
        ConsumableSelectionManager::AutoEquipConsumables();
        DisplayEquippedConsumables();
    }
}

// Whoever joins sees the whole room change: its free places and its buttons.
void FBRoomDetail_R53::OnJoinRoom_Listener(const Slot& slot)
{
    if (Rooms().IsPlayerSlot(slot)) ShowDynamicPart();
    else if (const Ref<FBRoomDetailSlot_R53> place = RoomPlaces::Take(slots, *roomData, slot->ID)) place->Populate(this, slot);
    UpdateBottomUI();
    UpdateBossDiffWarning();
}

void FBRoomDetail_R53::OnMemberChange_Listener(const Slot& slot)
{
    if (const Ref<FBRoomDetailSlot_R53> place = RoomPlaces::Find(slots, slot->ID)) place->Populate(this, slot);
    UpdateBottomUI();
}

void FBRoomDetail_R53::OnRoomMemberLeave_Listener(const Slot& slot, bool bossDiffChanged, const Slot& newLeader)
{
    if (bossDiffChanged) ShowStaticPart();
    if (const Ref<FBRoomDetailSlot_R53> place = slot ? RoomPlaces::Find(slots, slot->ID) : nullptr) {
        RoomPlaces::Move(slots, place, slots.Count());
        place->Populate(this, nullptr);
    }
    if (const Ref<FBRoomDetailSlot_R53> first = newLeader ? RoomPlaces::Take(slots, *roomData, newLeader->ID) : nullptr)
        first->Populate(this, newLeader);
    UpdateBottomUI();
}

void FBRoomDetail_R53::UpdateBottomUI()
{
    const Slot own = Rooms().GetPlayerSlot(roomData);
    const bool isLeader = own && own->isLeader, isMember = own && !own->isLeader, isGlobal = roomData->isGlobal;
    Switch(foot, bool(own));
    viewMyStatSlide->UpdateViewMyStatState(bool(own));
    for (const Ref<FBRoomDetailSlot_R53>& place : slots) place->UpdateWait();
    Switch(chatBtn, bool(own));
    Switch(inviteButtonPart, isLeader && !isGlobal);
    Switch(m_GlobalRoomPart, isLeader && (isGlobal || roomData->bossDifficulty < MiscParams::Instance().LockGlobalBossLevel));
    Switch(m_GlobalActive_go, isGlobal);
    Switch(startButtonPart, isLeader);
    Switch(m_Readybtn_go, isMember && !own->isReady);
    Switch(m_Unreadybtn_go, isMember && own->isReady);
    if (isLeader) UpdateInviteTimer();

    int ready = 0;
    for (const auto& [id, member] : roomData->slotsData) ready += member->isReady;
    const int count = roomData->slotsData.Count();
    m_canStart =
        !FBLobbyManager_R53::IsMatchMaking(*roomData) && count >= MiscParams::Instance().FBMemberReadyRequirement && ready >= count;
    startButtonLook->SetAlpha(m_canStart ? 1 : kNotNow);
}

// Without a word: the countdown asks, not the player.
void FBRoomDetail_R53::UpdateInviteTimer()
{
    m_InviteTimer->Hide();
    m_canInvite = !roomData->isGlobal && Rooms().CanSendInvitePlayer(roomData, /*forTimer=*/true);
    inviteButtonLook->SetAlpha(m_canInvite ? 1 : kNotNow);
    if (!m_canInvite)
        m_InviteTimer->Show(roomData->leaderLastInviteTime + MiscParams::Instance().FBLeaderInviteTimeInSeconds,
            Bind(this, &FBRoomDetail_R53::UpdateInviteTimer));
}

// ---- What the player takes along

void FBRoomDetail_R53::DisplayEquippedConsumables()
{
    if (!TutorialController::IsFTUEComplete() || !UIManager::Consumable_r11_Active) return;
    const bool isOpen = PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Props);
    Switch(lockedConsumableUI, !isOpen);
    ConsumableSelectionManager::FillSelectionsToMax();
    bool hasAny = false;
    const List<std::string>& chosen = PlayerInfoScript::Player().SelectedConsumableIDs;
    for (size_t place = 0; place < consumableTiles.size(); ++place) {
        const Ptr<ConsumableData> row =
            isOpen && place < chosen.size() && !chosen[place].empty() ? ConsumableDataManager::Instance().GetData(chosen[place]) : nullptr;
        Switch(consumableTiles[place], bool(row));
        if (row) consumableTiles[place]->Populate(row, ConsumableTileMode::PrepDisplay, int(place));
        hasAny = hasAny || row;
    }
    Switch(consumableEmptyPrompt, isOpen && !hasAny);
}
