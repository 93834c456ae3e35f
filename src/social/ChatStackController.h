#pragma once
#include "ui/stack/UIScreen.h"

// The chat of everybody, over the present screen. LRUIChatController runs what is in it.
class ChatStackController : public UIScreen {
    COMPONENT(ChatStackController, UIScreen)
public:
    void Setup() override {}

    static constexpr const char* templateName = "frontEnd_chat";
};

// The way there, on the home.
class GlobalChatButton : public Component {
    COMPONENT(GlobalChatButton, Component)
public:
    void OnClick();
};
