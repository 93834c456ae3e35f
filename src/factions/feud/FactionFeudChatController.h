#pragma once
#include "factions/chat/FactionMessageListController.h"

class AudioClip;
class ChatWriter;
class InputField;
class UITweenController;

// What the members of a feud's team say to each other, in a drawer of the feud's screen:
//
//     feudChat->ShowChatPopup();
class FactionFeudChatController : public FactionMessageListController {
    COMPONENT(FactionFeudChatController, FactionMessageListController)
public:
    void ShowChatPopup();
    void HideChatPopup();
    bool IsChatPopupShown() const { return m_isShown; }
    void OnClickSend();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    ChatChannelType GetChannelType() const override;
    Ptr<ScrollerDataBase> MakeRow(const Ptr<ChatEntryInfo>& entry) override;

private:
    static std::string GetTeam(); // the player's; empty without one
    void SendChat(const std::string& text);

    Ref<InputField> chatInput;
    Ref<UITweenController> showChatPopupTween, hideChatPopupTween;
    Ptr<AudioClip> clickSound2;
    Ptr<ChatWriter> m_writer;
    bool m_isShown = false;
};
