#pragma once
#include "app/home/BottomMenuController.h"
#include "social/ChannelListController.h"

class ChatWriter;
class InputField;
class UITabManager;

// The chat of all who play in the player's language, and beside it, behind a tab, that of his faction. Both are written to here.
class LRUIChatController : public ChannelListController {
    COMPONENT(LRUIChatController, ChannelListController)
public:
    using ChatTab = BottomMenuController::ChatTab;

    static bool IsChatOpen();
    void SwitchTab(ChatTab tab); // to the other one only for members
    void OnClickTab(int tab) { SwitchTab(ChatTab(tab)); }
    ChatTab curTab() const { return mCurTab; }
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
    void ResetCounters() const; // what is in view has been seen
    void OnConnectionError();
    void RetryConnectionCallback();

    Ref<InputField> ChatInput;
    Ref<SceneObject> GlobalScrollObject, AllianceScrollObject; // the lists
    Ref<UITabManager> tabs;                                    // only members see them
    ChatTab mCurTab = ChatTab::Global;
    Ptr<ChatWriter> m_writer;
    bool mShowingErrorMessage = false;
    float mConnectionWaitTime = 2.8f; // the first message comes soon
};
