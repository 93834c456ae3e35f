#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BossAbilityItem;
class Image;

// A move of the boss. A tap tells what it does.
class BossAbilityTileScript_R53 : public Component {
    COMPONENT(BossAbilityTileScript_R53, Component)
public:
    void Populate(const Ptr<BossAbilityItem>& ability);
    void OnClickTile();

private:
    Ptr<BossAbilityItem> bossAbilityItem;
    Ref<Image> icon;
};
