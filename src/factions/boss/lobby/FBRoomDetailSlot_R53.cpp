#include "factions/boss/lobby/FBRoomDetailSlot_R53.h"

#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBRoomDetail_R53.h"
#include "factions/boss/lobby/LobbySuperstar.h"
#include "superstars/mentors/MentorSlotPrematchScreen_R49.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/TimerScript_R53.h"

DESCRIBE(FBRoomDetailSlot_R53)
{
    FIELDS(waitingPart, joinBtn, waitingText, matchMakingGroup, m_FilledPart_go, m_ReadyPart_go, m_Kick_go, m_WrestlerManagePart_go,
        globalIcon, breakerIcon, m_PlayerName_txt, superstar, readyTimer, kickTimerEnded)
    OPTIONAL_FIELDS(mentorSlotUI, noBreaker)
    BUTTONS(OnClickSlot, OnClickJoin, OnClickReplaceWrestler, OnClickManageWrestler, OnClickKick, OnClickKickTimer, OnClickBossBreakerIcon)
    BUTTONS(OnClickNoBreaker)
}

static constexpr Color kOwnName = Color::FromBytes(255, 208, 96);

static FBLobbyManager_R53& Rooms() { return *FBLobbyManager_R53::Instance(); }

void FBRoomDetailSlot_R53::Populate(const Ref<FBRoomDetail_R53>& detail, const FBLobbyManager_R53::Slot& slot)
{
    roomDetail = detail;
    data = slot;
    const std::string id = slot ? slot->ID : "";
    if (std::exchange(m_shownID, id) != id) Switch(m_WrestlerManagePart_go, false); // it stays open while others come and go
    Switch(waitingPart, !slot);
    Switch(m_FilledPart_go, bool(slot));
    if (slot) ShowMember();
    else ShowEmpty(*detail->roomData);
}

void FBRoomDetailSlot_R53::ShowEmpty(const FBRoomData_R53& room)
{
    Switch(matchMakingGroup, FBLobbyManager_R53::IsMatchMaking(room));
    Switch(waitingText, !room.isGlobal);
    Switch(joinBtn, !room.isGlobal && !Rooms().GetPlayerSlot(room));
}

void FBRoomDetailSlot_R53::ShowMember()
{
    const bool isOwn = Rooms().IsPlayerSlot(data);
    Switch(m_ReadyPart_go, data->isReady && !data->isLeader);
    Switch(globalIcon, Rooms().IsGlobalSlot(data));
    m_PlayerName_txt->SetText(isOwn ? ZQXLocalization::Get("!!R53_YOU") : Text::Literal(data->playerName));
    m_PlayerName_txt->SetColor(isOwn ? kOwnName : Color());
    superstar->Populate(*data);
    Switch(noBreaker, isOwn && data->bossbreakerID.empty()); // he may have one and not know it
    const Ptr<WrestlerItem> own = isOwn ? Rooms().GetJoinedWrestler(data) : nullptr;
    Switch(mentorSlotUI, bool(own));
    if (!own || !mentorSlotUI) return;
    mentorSlotUI->baseWrestlerItem = own;
    mentorSlotUI->UpdateUI(own, {own});
}

void FBRoomDetailSlot_R53::UpdateWait()
{
    const FBLobbyManager_R53::Slot own = Rooms().GetPlayerSlot(roomDetail->roomData);
    const bool isLeader = own && own->isLeader;
    const bool isAwaited = data && !data->isReady && !roomDetail->roomData->isInMatch && (isLeader || data == own);
    const int64_t end = data ? data->joinTime + MiscParams::Instance().FBTimeToKickMember : 0;
    const bool isLate = isAwaited && TFUtils::EpochTime() >= end;
    Switch(m_Kick_go, isLate && isLeader);
    Switch(kickTimerEnded, isLate && !isLeader);
    readyTimer->Hide();
    if (isAwaited && !isLate) readyTimer->Show(end, Bind(this, &FBRoomDetailSlot_R53::UpdateWait));
}

// ---- Buttons

void FBRoomDetailSlot_R53::OnClickSlot()
{
    if (Rooms().IsPlayerSlot(data)) Switch(m_WrestlerManagePart_go, !m_WrestlerManagePart_go->IsActive());
}
void FBRoomDetailSlot_R53::OnClickJoin() { roomDetail->OnClickJoin(); }
void FBRoomDetailSlot_R53::OnClickReplaceWrestler()
{
    Switch(m_WrestlerManagePart_go, false);
    roomDetail->OnClickReplaceWrestler();
}
void FBRoomDetailSlot_R53::OnClickManageWrestler()
{
    Switch(m_WrestlerManagePart_go, false);
    roomDetail->OnClickManageWrestler();
}

void FBRoomDetailSlot_R53::OnClickKick()
{
    if (data && Rooms().CanKickPlayer(roomDetail->roomData, data))
        FBLobbyUI_R53::Enter(
            "ufe_fb_kick_player_r53", New<ScreenInfo>(ScreenInfo{{"room_data", roomDetail->roomData}, {"slot_data", data}}));
}
void FBRoomDetailSlot_R53::OnClickKickTimer()
{
    UIToolTipController::Instance()->Show(
        Ref<SceneObject>(&readyTimer->GetObject()), {}, ZQXLocalization::Get("!!R53_FB_KICK_TIMER_TOOLTIP"));
}

void FBRoomDetailSlot_R53::OnClickNoBreaker()
{
    UIToolTipController::Instance()->Show(noBreaker, {}, ZQXLocalization::Get("!!BOSS_NO_BREAKER_HINT"));
}
void FBRoomDetailSlot_R53::OnClickBossBreakerIcon()
{
    const Ptr<BossBreakerData> row = data ? BossBreakerDataManager::Instance().GetData(data->bossbreakerID) : nullptr;
    if (!row) return;
    const List<std::string> scripts = row->primaryTriggersID();
    const size_t level = size_t(std::max(data->bossbreakerLevel - 1, 0));
    const Ptr<BossBreakerTriggerScriptData> script =
        level < scripts.size() ? BossBreakerTriggerScriptDataManager::Instance().GetData(scripts[level]) : nullptr;
    UIToolTipController::Instance()->Show(breakerIcon, {},
        ZQXLocalization::Get(row->name()) + "\n" + LobbySuperstar::LevelText(data->bossbreakerLevel) +
            (script ? "\n\n" + script->Desc() : ""));
}
