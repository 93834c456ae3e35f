#pragma once
#include "ui/stack/UIScreen.h"

// The chat over the present screen.
class ChatStackController : public UIScreen {
    COMPONENT(ChatStackController, UIScreen)
public:
    void Setup() override;

    static constexpr const char* templateName = "frontEnd_chat";
};
