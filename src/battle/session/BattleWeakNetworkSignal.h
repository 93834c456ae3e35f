#pragma once
#include "core/ControllerLoader.h"

class UITweenController;

// A small sign that the battle server takes long to answer.
class BattleWeakNetworkSignal : public Component {
    COMPONENT(BattleWeakNetworkSignal, Component)
public:
    static Ref<BattleWeakNetworkSignal> Instance(); // made on first use; none outside a battle

    void Show();
    void Hide();
    bool IsShowing() const { return isShow; }

    Ref<UITweenController> ShowTween, HideTween;
    Ref<SceneObject> root;
    bool isShow = false;
};

CONTROLLER_LOADER(BattleWeakNetworkLoader, BattleWeakNetworkSignal, "R50/UI_WeakNetworkSignal")
