#pragma once
#include "engine/scene/Component.h"

class Button;
class FactionFeudMember;
class Image;
class Text;

// Above the line-up of a feud: whose it is, and how long the feud lasts. Below it: what the player can do with his own.
class FeudLineUpPanel : public Component {
    COMPONENT(FeudLineUpPanel, Component)
public:
    void Show(const FactionFeudMember& member, int64_t warScore);
    void ShowButtons(bool canEdit, bool canSave);

    void OnEnabled() override;

private:
    void ShowTime();

    Ref<Text> memberName, score, facts, lastOnline, timerTitle, timer;
    Ref<Image> face;
    Ref<SceneObject> buttons;
    Ref<Button> saveButton;
};
