#pragma once
#include "engine/scene/Component.h"

class SceneObject;
class Text;

// The button in a room of the boss lobby behind which its members talk, with how much the player has missed.
class FBRoomChat_R53 : public Component {
    COMPONENT(FBRoomChat_R53, Component)
public:
    void OnClickChat();

    void OnEnabled() override;

private:
    void UpdateUnreadChatStack();

    Ref<Text> unreadChatStack;
    Ref<SceneObject> stackObject;
};
