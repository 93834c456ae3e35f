#pragma once
#include "engine/scene/Component.h"

// A background below all screens. Its object is switched off while the world is seen behind them.
class Backdrop : public Component {
    COMPONENT(Backdrop, Component)
public:
    static void SetAllShown(bool shown);

    void OnCreated() override;
    void OnDestroyed() override;
};
