#pragma once
#include "ui/stack/UIScreen.h"

class LRUIChatController;

// The chats, over the present screen. Parameter: "tab", a BottomMenuController::ChatTab. LRUIChatController runs what is in it.
class ChatStackController : public UIScreen {
    COMPONENT(ChatStackController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    static constexpr const char* templateName = "frontEnd_chat";

private:
    Ref<LRUIChatController> chat;
};

// The way there, on the home.
class GlobalChatButton : public Component {
    COMPONENT(GlobalChatButton, Component)
public:
    void OnClick();
};
