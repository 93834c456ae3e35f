#pragma once
#include "engine/scene/Component.h"

// Texts at the end of a match that some languages have in the picture behind them.
class LocalizeEndMatchTextHelper : public Component {
    COMPONENT(LocalizeEndMatchTextHelper, Component)
public:
    void OnFirstFrame() override;
};
