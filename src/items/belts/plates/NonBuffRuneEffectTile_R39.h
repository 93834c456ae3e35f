#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BeltItem_R39;
class Image;
class NonBuffRuneEffectData;

// The picture of what a whole rune set, or a belt, does. A tap tells it in words.
class NonBuffRuneEffectTile_R39 : public Component {
    COMPONENT(NonBuffRuneEffectTile_R39, Component)
public:
    void Populate(const Ptr<NonBuffRuneEffectData>& shown, const std::string& name); // a text key; without an effect the tile is hidden
    void OnShowTooltipClicked();
    // The bonus of a belt, and those of its rune sets, one for each time that a set is whole. False when it has none.
    static bool ShowBonuses(
        const BeltItem_R39& belt, const Ref<NonBuffRuneEffectTile_R39>& ownBonus, const List<Ref<NonBuffRuneEffectTile_R39>>& setBonuses);

    Ref<Image> icon;
    Ptr<NonBuffRuneEffectData> effect;
    std::string tooltipName;
};
