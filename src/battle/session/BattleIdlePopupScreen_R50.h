#pragma once
#include "core/ControllerLoader.h"

class Text;
class UITweenController;

// Asks a player who has not moved for a while whether the battle shall go on, and counts down until it ends.
class BattleIdlePopupScreen_R50 : public Component {
    COMPONENT(BattleIdlePopupScreen_R50, Component)
public:
    static Ref<BattleIdlePopupScreen_R50> Instance(); // made on first use; none outside a battle

    void ShowPopup(const std::string& title, const std::string& message, Callback<> callback); // `callback`: the player is there
    void UpdateMessage(const std::string& title, const std::string& message);
    void Show();
    void Close();

    Ref<UITweenController> ShowTween, HideTween;
    Ref<Text> messageText, titleText;
    Ref<SceneObject> root;
    bool isShow = false;
    Callback<> onClickCallback;
};

CONTROLLER_LOADER(BattleIdlePopupLoader, BattleIdlePopupScreen_R50, "R50/UI_IdlePopup_R50")
