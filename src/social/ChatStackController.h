#pragma once
#include "ui/stack/UIScreen.h"

// The chat of everybody, over the present screen. LRUIChatController runs what is in it.
class ChatStackController : public UIScreen {
    COMPONENT(ChatStackController, UIScreen)
public:
    void Setup() override;
    void OnClickFaction();

    static constexpr const char* templateName = "frontEnd_chat";

private:
    Ref<SceneObject> factionDoor; // to the chat of the player's faction
};

// The way there, on the home.
class GlobalChatButton : public Component {
    COMPONENT(GlobalChatButton, Component)
public:
    void OnClick();
};
