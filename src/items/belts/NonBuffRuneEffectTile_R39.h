#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class Image;
class NonBuffRuneEffectData;

// The picture of what a whole rune set, or a belt, does. A tap tells it in words.
class NonBuffRuneEffectTile_R39 : public Component {
    COMPONENT(NonBuffRuneEffectTile_R39, Component)
public:
    void Populate(const Ptr<NonBuffRuneEffectData>& shown, const std::string& name); // a text key; without an effect the tile is hidden
    void OnShowTooltipClicked();

    Ref<Image> icon;
    Ptr<NonBuffRuneEffectData> effect;
    std::string tooltipName;
};
