#pragma once
#include "engine/scene/Component.h"

// Shows a picture of the game's own files in the raw image beside it, in the quality of this device.
class SetLoadingBGScript : public Component {
    COMPONENT(SetLoadingBGScript, Component)
public:
    void OnFirstFrame() override;

    std::string textureName;
};
