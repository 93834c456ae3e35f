#include "factions/boss/lobby/FBRoomChatPopupController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/ScreenQueries.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/LobbySuperstar.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "social/ChannelList.h"
#include "social/ChatChannel.h"
#include "social/ChatWriter.h"
#include "social/LRUIChatEntryItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FBRoomChatPopupController)
{
    TEMPLATE("Prefabs/fb_room_chat_popup");
    FIELDS(chatScrollerController, empty, jumpToButton, jumpBackButton, chatInput, listPlayers)
    BUTTONS(OnClickSend, JumpUp, JumpBack)
}

// What the connection has heard, as a channel that has nothing older.
class RoomChatLines : public ChatChannel {
public:
    void Add(const FBRoomChatData& line)
    {
        const FBLobbyManager_R53& rooms = *FBLobbyManager_R53::Instance();
        const Ptr<FBRoomData_R53> room = rooms.GetRoomData(false);
        const Ptr<FBRoomSlotData_R53> sender = room ? room->slotsData.Get(line.userId) : nullptr;
        const auto entry = New<ChatEntryInfo>();
        entry->UDID = line.userId;
        entry->isUser = line.userId == FBLobbyManager_R53::userID();
        entry->UserName = sender ? sender->playerName : ZQXLocalization::Get("!!R53_UNKNOWN_PLAYER"); // he has left
        entry->Message = line.msg;
        entry->TimeOfSubmission = DateTime::FromUnix(line.time);
        entry->TimestampSubmissionMS = line.time * 1000;
        AddChatEntry(entry);
    }
    bool ShouldLoadMoreChatMessages(int) const override { return false; }
    void LoadIntialMessages(const Ref<ChatScrollerController>& list) override { list->OnLoadStatusChanged(false); }
};

class RoomChatRow : public MultiViewScrollerData {
public:
    explicit RoomChatRow(Ptr<ChatEntryInfo> entry)
    {
        DataPopulateCallback = [entry](const Ref<ScrollerTileCellView>&, const Ptr<ScrollerDataBase>&, const Ref<SceneObject>& object) {
            const Ref<LRUIChatEntryItem> item = object->GetComponent<LRUIChatEntryItem>();
            if (item) entry->isUser ? item->SetPlayerEntry(entry) : item->SetOtherEntry(entry);
        };
    }
    std::string GetPrefabName() const override { return "ChatEntry"; }
};

// ---- The popup

bool FBRoomChatPopupController::IsOpen() { return UIManager::HasInstance() && FindOnStack<FBRoomChatPopupController>(); }
void FBRoomChatPopupController::CloseNow()
{
    if (!UIManager::HasInstance()) return;
    if (const Ref<FBRoomChatPopupController> chat = FindOnStack<FBRoomChatPopupController>()) chat->CloseScreen();
}

Routine FBRoomChatPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ptr<FBRoomData_R53> room = info ? info->TryGet<Ptr<FBRoomData_R53>>("roomData") : nullptr;
    currentRoomId = room ? room->Id : "";
    if (!m_writer)
        m_writer = ChatWriter::For(chatInput, {.quota = ChatWriter::Quota::Common, .hasPause = true, .forgetsRefused = true},
            [](const std::string& text) { FBLobbySocketManager::Instance()->SendChatMessage_ClientAction(text); });
    UpdatePlayerChatIcon();
    co_await UIScreen::PushRoutine(info);
    m_lines = New<RoomChatLines>();
    m_list = New<ChannelList>(
        chatScrollerController, [](const Ptr<ChatEntryInfo>& entry) -> Ptr<ScrollerDataBase> { return New<RoomChatRow>(entry); });
    m_list->empty = empty;
    m_list->upButton = jumpToButton;
    m_list->backButton = jumpBackButton;
    m_list->Follow(m_lines);
    ShowLines();
}

void FBRoomChatPopupController::OnEnabled()
{
    if (!FBLobbyManager_R53::Instance() || !FBLobbySocketManager::Instance()) return;
    FBLobbyManager_R53& rooms = *FBLobbyManager_R53::Instance();
    Follow(this, FBLobbySocketManager::Instance()->onChat, &FBRoomChatPopupController::ShowLines);
    Follow(this, rooms.onLobbyLoaded, &FBRoomChatPopupController::UpdatePlayerChatIcon);
    Follow(this, rooms.onRoomMemberUpdate,
        [](FBRoomChatPopupController& self, const auto&, const auto&, auto, bool) { self.UpdatePlayerChatIcon(); });
    Follow(this, rooms.onRoomMemberLeave,
        [](FBRoomChatPopupController& self, const auto&, const auto&, const auto&, bool, const auto&) { self.UpdatePlayerChatIcon(); });
    Follow(this, rooms.onKickPlayer, [](FBRoomChatPopupController& self, const auto&, const auto&) { self.UpdatePlayerChatIcon(); });
}
void FBRoomChatPopupController::OnDisabled()
{
    if (m_list) m_list->Follow(nullptr);
    m_list = nullptr;
    m_lines = nullptr;
}

void FBRoomChatPopupController::OnAfterAnimation()
{
    if (m_list) m_list->KeepBottom();
}

void FBRoomChatPopupController::ShowLines()
{
    if (!m_lines) return;
    for (const FBRoomChatData& line : FBLobbySocketManager::Instance()->GetChatHistories()) m_lines->Add(line); // the known ones once
}

// Who is no longer in the room has nobody to talk to.
void FBRoomChatPopupController::UpdatePlayerChatIcon()
{
    const FBLobbyManager_R53& rooms = *FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> room = rooms.GetRoomData(currentRoomId);
    if (!rooms.IsPlayerJoinedRoom(room)) {
        if (!currentRoomId.empty() && !IsClosing()) CloseScreen();
        return;
    }
    List<Ptr<FBRoomSlotData_R53>> members;
    for (const auto& [id, member] : room->slotsData) members.Add(member);
    for (size_t place = 0; place < listPlayers.size(); ++place)
        listPlayers[place]->SetPlayerIconData(place < members.size() ? members[place] : nullptr);
}

void FBRoomChatPopupController::OnClickSend() { m_writer->Submit(); }
void FBRoomChatPopupController::JumpUp()
{
    if (m_list) m_list->JumpUp();
}
void FBRoomChatPopupController::JumpBack()
{
    if (m_list) m_list->JumpBack();
}

// ---- Members

DESCRIBE(FBChatPlayerIcon)
{
    FIELDS(playerName, face, waiting, superstar, tooltipPrefab)
    BUTTONS(OnIconClick)
}

void FBChatPlayerIcon::SetPlayerIconData(const Ptr<FBRoomSlotData_R53>& slot)
{
    m_slot = slot;
    Switch(face, bool(slot));
    Switch(waiting, !slot);
    playerName->SetText(slot ? Text::Literal(slot->playerName) : ZQXLocalization::Get("!!R53_ROOM_WAITTING"));
    if (slot) superstar->Populate(*slot);
}

void FBChatPlayerIcon::OnIconClick()
{
    if (!m_slot) return;
    UIToolTipController::Instance()->ShowFBChatToolTip(&GetObject(), {.tailDirection = UIToolTipController::TailDirection::Up},
        tooltipPrefab, New<ScreenInfo>(ScreenInfo{{"data", m_slot}}));
}

DESCRIBE(FBChatToolTip) { FIELDS(highestLevelText, breakerLevelText, breakerPart, breakerIcon, moveIcons, trainerPortraits) }

void FBChatToolTip::Populate(Ptr<ScreenInfo> info)
{
    const auto slot = info->TryGet<Ptr<FBRoomSlotData_R53>>("data");
    if (!slot) return;
    highestLevelText->SetText(ZQXLocalization::Fill("!!R53_CHAT_HIGHEST_BOSS_LV", std::max(slot->highestBossDifficulty, 1)));
    for (size_t place = 0; place < moveIcons.size(); ++place) {
        const Ptr<AbilityData> move =
            place < slot->abilitiesId.size() ? AbilityDataManager::Instance().GetData(slot->abilitiesId[place]) : nullptr;
        Switch(moveIcons[place], bool(move));
        if (move) ZQXResourceManager::LoadOnDemandLooseTextureToImage(move->MoveCardIconTexture(), moveIcons[place]);
    }
    for (size_t place = 0; place < trainerPortraits.size(); ++place) {
        const Ptr<WrestlerData> trainer =
            place < slot->trainersId.size() ? WrestlerDataManager::Instance().GetData(slot->trainersId[place]) : nullptr;
        Switch(trainerPortraits[place], bool(trainer));
        if (trainer)
            ZQXResourceManager::LoadOnDemandLooseTextureToImage(
                SharedSpritesHolder::GetODLWrestlerPortraitSpriteName(trainer->SSGroup()->PortraitTexture()), trainerPortraits[place]);
    }
    const Ptr<BossBreakerData> breaker =
        slot->bossbreakerLevel > 0 ? BossBreakerDataManager::Instance().GetData(slot->bossbreakerID) : nullptr;
    Switch(breakerPart, bool(breaker));
    if (breaker) ZQXResourceManager::LoadOnDemandLooseTextureToImage(breaker->icon(), breakerIcon);
    breakerLevelText->SetText("Lv." + Grouped(slot->bossbreakerLevel));
}
