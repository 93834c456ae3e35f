#include "factions/boss/lobby/FBFindRoom_R53.h"

#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossStyleLevels.h"
#include "factions/boss/FBLineupBossInfoController_R53.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBPlayerJoinRoomBadge_R55.h"
#include "factions/boss/lobby/FBRoomCard_R53.h"
#include "factions/boss/ResetBossDiffDefeated_R55.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionHomeController_r47.h"
#include "ui/lists/ScrollRectEnsureVisible.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"
#include "ui/text/TimerScript_R53.h"

DESCRIBE(FBFindRoom_R53)
{
    FIELDS(boss, highestBossDiff, roomAmountTxt, battlePhaseTimer, scroller, cards, cardPrefab, foldedCardPrefab, noRoomAvailableGroup,
        reviewGroup, foot, lineUpBadge, savedLineUpBadge, m_Grayout)
    BUTTONS(OnClickCreateRoom, OnClickSetLineUp, OnClickFactionBossGuide, OnClickRanks)
}

static FBLobbyManager_R53& Lobby() { return *FBLobbyManager_R53::Instance(); }

void FBFindRoom_R53::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnGetLineupData, &FBFindRoom_R53::UpdateLineUpVFX);
    UpdateLineUpVFX();
}

void FBFindRoom_R53::Show()
{
    if (!FBLobbyManager_R53::CanAccessBattleFeature()) return lobbyUI->factionHomeScreen->PopulateBossTab(true);
    Switch(reviewGroup, false);
    Switch(foot, true);
    ShowEvent();
    battlePhaseTimer->Show(BossEventManager::Instance()->currentBossEvent->Phase3EndTime, Bind(this, &FBFindRoom_R53::OnBattlePhaseOver));
    UpdateRoomCards();
    if (const int level = std::exchange(Lobby().newBossLevel, 0)) Toast("!!BOSS_LEVEL_OPEN", level);
    using Reset = FBLobbyManager_R53::ResetBossDiffDefeteadWarning;
    Reset::ShowOnce(Reset::Location::FindRoom);
}

void FBFindRoom_R53::ShowEvent()
{
    boss->Populate(BossEventManager::Instance()->GetHighestLevelBoss());
    highestBossDiff->Show();
    FBQOLManager_R55::Instance().AskOnce();
}

// The battle is over: one looks back, and the rooms are gone.
void FBFindRoom_R53::ShowReviewPeriodUI()
{
    ShowEvent();
    battlePhaseTimer->Show(BossEventManager::Instance()->currentBossEvent->EventEndTime, nullptr);
    Empty(cards);
    Write(roomAmountTxt, "");
    Switch(noRoomAvailableGroup, false);
    Switch(foot, false);
    Switch(reviewGroup, true);
}

void FBFindRoom_R53::OnBattlePhaseOver()
{
    Lobby().OnBattlePhaseLocked(true, FBLobbyManager_R53::PlayerAction::Unknown);
    lobbyUI->factionHomeScreen->PopulateBossTab(true);
}

void FBFindRoom_R53::UpdateLineUpVFX()
{
    const Ref<FBLineupManager_R53>& lineup = FBLineupManager_R53::Instance();
    const bool isSet = lineup && lineup->IsPlayerSetLineUp();
    Switch(lineUpBadge, !isSet);
    Switch(savedLineUpBadge, isSet);
}

// ---- The cards

void FBFindRoom_R53::CacheRoomFolded()
{
    roomsFoldedID.clear();
    for (const auto& [id, room] : Lobby().rooms)
        if (room->isInMatch || (room->status() == FBLobbyStatus::Full && !Lobby().IsPlayerJoinedRoom(room))) roomsFoldedID.Add(id);
}

Ref<FBRoomCard_R53> FBFindRoom_R53::GetActiveCard(const Room& room) const
{
    for (const Ref<SceneObject>& card : cards->Children())
        if (const Ref<FBRoomCard_R53> found = card->GetComponent<FBRoomCard_R53>(); found && found->roomData->Id == room->Id) return found;
    return nullptr;
}

Ref<FBRoomCard_R53> FBFindRoom_R53::MakeCard(const Room& room)
{
    const bool isFolded = roomsFoldedID.Contains(room->Id);
    const Ref<FBRoomCard_R53> before = GetActiveCard(room);
    if (before && before->isFolded == isFolded) return before;
    const Ref<FBRoomCard_R53> card = Instantiate(isFolded ? foldedCardPrefab : cardPrefab, cards)->GetComponent<FBRoomCard_R53>();
    card->isFolded = isFolded;
    if (before) DestroySoon(before->GetObject());
    return card;
}

void FBFindRoom_R53::UpdateRoomCards()
{
    if (!GetObject().IsActive()) return; // later: it shows them all when it opens
    for (const Ref<SceneObject>& card : cards->Children())
        if (const Ref<FBRoomCard_R53> old = card->GetComponent<FBRoomCard_R53>(); old && !Lobby().rooms.Contains(old->roomData->Id))
            DestroySoon(card);
    for (const auto& [id, room] : Lobby().rooms) {
        const Ref<FBRoomCard_R53> card = MakeCard(room);
        card->Populate(this, room);
        card->GetObject().SetAsLastSibling();
    }
    Switch(noRoomAvailableGroup, Lobby().rooms.empty());
    Switch(m_Grayout, Lobby().IsFactionRoomReachLimitation());
    ShowRoomAmount();
}

void FBFindRoom_R53::ShowRoomAmount()
{
    Write(roomAmountTxt, ZQXLocalization::Fill("!!R53_ROOM_AMOUNT", Lobby().GetRoomCount(), MiscParams::Instance().MaxFBLobbyPerFaction));
}

void FBFindRoom_R53::OnJoinRoom_Listener(const Room& room, const Slot& slot, bool shouldUpdateRoomCard)
{
    if (shouldUpdateRoomCard) return UpdateRoomCards();
    if (const Ref<FBRoomCard_R53> card = GetActiveCard(room)) card->OnJoinRoom_Listener(slot);
}
void FBFindRoom_R53::OnWrestlerChange_Listener(const Room& room, const Slot& slot)
{
    if (const Ref<FBRoomCard_R53> card = GetActiveCard(room)) card->OnWrestlerChange_Listener(slot);
}

// A room that was full has a free place again; one that nobody is in is gone.
void FBFindRoom_R53::OnRoomMemberLeave_Listener(const Room& room, const Slot& slot, const Slot& newLeader)
{
    const Ref<FBRoomCard_R53> card = GetActiveCard(room);
    if (room->isInMatch || !card) return;
    const bool wasFolded = roomsFoldedID.Remove(room->Id);
    if (wasFolded || !Lobby().rooms.Contains(room->Id)) UpdateRoomCards();
    else card->OnRoomMemberLeave_Listener(slot, newLeader);
}

void FBFindRoom_R53::OnClickRoomCard(const Room& room)
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (events && events->playerJoinRoomBadge) events->playerJoinRoomBadge->OnClickRoomCard(*room);
    const bool isJoined = Lobby().IsPlayerJoinedRoom(room);
    if (!room->isInMatch && (isJoined || (!room->isGlobal && room->status() == FBLobbyStatus::Waitting)))
        return lobbyUI->ShowRoomDetailPart(room);
    if (!room->isInMatch && room->isGlobal) return;
    if (!roomsFoldedID.Remove(room->Id)) roomsFoldedID.Add(room->Id);
    UpdateRoomCards();
}

// ---- Buttons

void FBFindRoom_R53::OnClickCreateRoom()
{
    if (const Room own = Lobby().GetRoomData(false)) { // one is enough
        Toast("!!R53_ALREADY_JOINED_ROOM_ERROR");
        return lobbyUI->ShowRoomDetailPart(own);
    }
    if (Lobby().CanCreateRoom()) lobbyUI->ShowCreateRoomPart();
}
void FBFindRoom_R53::OnClickSetLineUp() { FBLobbyUI_R53::Enter("fb_lineup", New<ScreenInfo>()); }
void FBFindRoom_R53::OnClickFactionBossGuide() { FBLobbyUI_R53::Enter("frontEnd_scoutboss_tutorial_popup_r53", New<ScreenInfo>()); }
void FBFindRoom_R53::OnClickRanks()
{
    FBLobbyUI_R53::Enter("frontEnd_leaderboard_r55", New<ScreenInfo>(ScreenInfo{{"IsFromPreviousEvent", false}}));
}

// ---- Toasts and links

FBFindRoom_R53::Room FBFindRoom_R53::FindRoom(const std::string& roomId, std::string_view error)
{
    const Room room = Lobby().GetRoomData(roomId);
    if (!room) FBLobbyUI_R53::ShowDeepLinkGoToRoomError(ZQXLocalization::Get(error));
    else if (const Ref<FBRoomCard_R53> card = GetActiveCard(room)) scroller->CenterOnItem(card->GetComponent<RectTransform>());
    return room;
}

void FBFindRoom_R53::OnTapInvitationToast(const std::string& roomId)
{
    const Room room = FindRoom(roomId, "!!R53_FB_INVITE_ROOM_NOT_EXIST");
    if (!room) return;
    const bool isJoined = Lobby().IsPlayerJoinedRoom(room);
    if (room->isInMatch) FBLobbyUI_R53::ShowDeepLinkGoToRoomError(ZQXLocalization::Get("!!R53_FB_INVITE_ROOM_IN_MATCH"));
    else if (room->status() == FBLobbyStatus::Full && !isJoined)
        FBLobbyUI_R53::ShowDeepLinkGoToRoomError(ZQXLocalization::Get("!!R53_FB_INVITE_ROOM_FULL"));
    else lobbyUI->ShowRoomDetailPart(room);
}

void FBFindRoom_R53::OnTapEnoughMemberToStartToast(const std::string& roomId)
{
    const Room room = FindRoom(roomId, "!!R55_FB_ENOUGH_MEMBER_TO_START_ROOM_NOT_EXIST_ERR");
    if (room && !room->isInMatch) lobbyUI->ShowRoomDetailPart(room);
}
