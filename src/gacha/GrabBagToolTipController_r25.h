#pragma once
#include "engine/scene/Component.h"
#include "gacha/ToolTipItem.h"

class Text;
struct GrabBagRarity;

// The tooltip that tells how likely each rarity of a bag is.
class GrabBagToolTipController_r25 : public Component {
    COMPONENT(GrabBagToolTipController_r25, Component)
public:
    void Populate(const List<ToolTipItem>& rates); // in place of those before

    Ref<SceneObject> toolTipContainer, toolTipInfo_Tile_Prefab;
};

// The same for a gacha.
class ToolTipInfoController_r25 : public Component {
    COMPONENT(ToolTipInfoController_r25, Component)
public:
    void Populate(const List<ToolTipItem>& rates); // below those before

    Ref<SceneObject> toolTipContainer, toolTipInfo_Tile_Prefab;
};

// One line: a rarity and its share, or two of them with their words.
class ToolTipInfoTileController_r25 : public Component {
    COMPONENT(ToolTipInfoTileController_r25, Component)
public:
    void Populate(const ToolTipItem& rate, bool isLast);
    void Populate(const ToolTipItem* left, const ToolTipItem* right, bool isLast);

    Ref<Text> leftItemText, rightItemText;
    Ref<SceneObject> horizontalLine;
};

// A rarity and what it means.
class GrabBagToolTipTile_r25 : public Component {
    COMPONENT(GrabBagToolTipTile_r25, Component)
public:
    void Populate(const GrabBagRarity& rarity);

    Ref<Text> LeftItemText, RightItemText;
};
