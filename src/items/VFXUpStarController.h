#pragma once
#include "engine/scene/Component.h"

class Text;

// The number on the star that rises from a moment poster.
class VFXUpStarController : public Component {
    COMPONENT(VFXUpStarController, Component)
public:
    void SetRarityText(std::string_view text);

    Ref<Text> label;
};
