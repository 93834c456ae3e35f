#pragma once
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "ui/popups/UIToolTipScreen.h"
#include "ui/stack/UIScreen.h"

class ChannelList;
class ChatScrollerController;
class ChatWriter;
class FBChatPlayerIcon;
class Image;
class InputField;
class LobbySuperstar;
class RoomChatLines;
class Text;

// What the members of a room in the boss lobby say while they wait, and who they are.
class FBRoomChatPopupController : public UIScreen {
    COMPONENT(FBRoomChatPopupController, UIScreen)
public:
    static constexpr const char* templateName = "fb_room_chat_popup";
    static bool IsOpen();
    static void CloseNow(); // if it is open: the battle begins

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override; // "roomData"
    void OnClickSend();
    void JumpUp();
    void JumpBack();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterAnimation() override;

private:
    void ShowLines();
    void UpdatePlayerChatIcon();

    Ref<ChatScrollerController> chatScrollerController;
    Ref<SceneObject> empty, jumpToButton, jumpBackButton;
    Ref<InputField> chatInput;
    List<Ref<FBChatPlayerIcon>> listPlayers;
    std::string currentRoomId;
    Ptr<RoomChatLines> m_lines;
    Ptr<ChannelList> m_list;
    Ptr<ChatWriter> m_writer;
};

// A member above the chat. A tap tells what he brings.
class FBChatPlayerIcon : public Component {
    COMPONENT(FBChatPlayerIcon, Component)
public:
    void SetPlayerIconData(const Ptr<FBRoomSlotData_R53>& slot); // none: somebody may still come
    void OnIconClick();

private:
    Ref<Text> playerName;
    Ref<SceneObject> face, waiting, tooltipPrefab;
    Ref<LobbySuperstar> superstar;
    Ptr<FBRoomSlotData_R53> m_slot;
};

// His moves, his corner, his breaker, and how far he has got.
class FBChatToolTip : public Component, public UIToolTipScreen {
    COMPONENT(FBChatToolTip, Component)
public:
    void Populate(Ptr<ScreenInfo> info) override; // "data"

private:
    Ref<Text> highestLevelText, breakerLevelText;
    Ref<SceneObject> breakerPart;
    Ref<Image> breakerIcon;
    List<Ref<Image>> moveIcons, trainerPortraits;
};
