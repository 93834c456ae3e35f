#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BossAbilityItem;
class Image;

// A move of the boss. A tap tells what it does, with the numbers of that boss's level.
class BossAbilityTileScript_R53 : public Component {
    COMPONENT(BossAbilityTileScript_R53, Component)
public:
    void Populate(const Ptr<BossAbilityItem>& ability, int bossLevel);
    void OnClickTile();

private:
    Ptr<BossAbilityItem> bossAbilityItem;
    int m_bossLevel = 1;
    Ref<Image> icon;
};
