#pragma once
#include "social/ChannelListController.h"

class ChatWriter;
class InputField;

// The chat of all who play in the player's language.
class LRUIChatController : public ChannelListController {
    COMPONENT(LRUIChatController, ChannelListController)
public:
    static bool IsChatOpen();
    void SubmitGlobalChatEntry(); // the button beside the text

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    static constexpr float SESSION_TIMEOUT_TIME = 3; // s without a network

protected:
    ChatChannelType GetChannelType() const override;
    Ptr<ScrollerDataBase> MakeRow(const Ptr<ChatEntryInfo>& entry) override;

private:
    void SendChat(const std::string& text);
    void OnConnectionError();
    void RetryConnectionCallback();

    Ref<InputField> ChatInput;
    Ptr<ChatWriter> m_writer;
    bool mShowingErrorMessage = false;
    float mConnectionWaitTime = 2.8f; // the first message comes soon
};
