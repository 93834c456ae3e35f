#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class MeshEffect;
class Text;

// Switches an effect of a button, and the colour of its label with it.
class UIEffectButton : public Component {
    COMPONENT(UIEffectButton, Component)
public:
    void SetEnabled(bool enabled);
    void OnCreated() override;

    Ref<MeshEffect> buttonEffect;
    Ref<Text> buttonTxt;
    Color buttonTextEffectColor{1, 1, 1, 1}; // while the effect is on

private:
    Color lastButtonTextColor{1, 1, 1, 1};
};
