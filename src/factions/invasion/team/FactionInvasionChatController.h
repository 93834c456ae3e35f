#pragma once
#include "factions/chat/FactionMessageListController.h"

class ChatWriter;
class InputField;
class Text;

// What the members of an invasion's team say to each other, as a tab of the faction's chat.
class FactionInvasionChatController : public FactionMessageListController {
    COMPONENT(FactionInvasionChatController, FactionMessageListController)
public:
    void OnClickSend();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    ChatChannelType GetChannelType() const override;
    Ptr<ScrollerDataBase> MakeRow(const Ptr<ChatEntryInfo>& entry) override;

private:
    void SendInvasionChat(const std::string& text);

    Ref<InputField> invasionChatInput;
    Ref<Text> teamInfoLbl;
    Ptr<ChatWriter> m_writer;
};
