#pragma once
#include "engine/scene/Component.h"

// Limits its camera to a picture of 9:16 in the middle of the screen.
class CamKeepAspecratio : public Component {
    COMPONENT(CamKeepAspecratio, Component)
public:
    void OnFirstFrame() override;
};
