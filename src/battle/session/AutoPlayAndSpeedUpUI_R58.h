#pragma once
#include "engine/scene/Component.h"

// The auto-play and speed-up buttons of a battle.
class AutoPlayAndSpeedUpUI_R58 : public Component {
    COMPONENT(AutoPlayAndSpeedUpUI_R58, Component)
public:
    void Shake();
    void CallAutoPlayLogic(bool isInit); // has the server play, or stop it
    void TurnOnOffCollider(bool active);
};
