#pragma once
#include "engine/scene/Component.h"

// Blanks a text of the end of a match that is not needed in English, Dutch and Russian.
class LocalizeEndMatchTextHelper : public Component {
    COMPONENT(LocalizeEndMatchTextHelper, Component)
public:
    void OnFirstFrame() override;
};
