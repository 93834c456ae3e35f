#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "factions/boss/BossAttributeFilterInfo.h"

class BossItem;
class RosterInventoryController;

// Lets the player see only the superstars whose moves a faction boss rewards.
class RosterBossAttributeFilter_R53 : public Component {
    COMPONENT(RosterBossAttributeFilter_R53, Component)
public:
    void Populate(const Ptr<BossItem>& boss, const Ref<RosterInventoryController>& roster);

    List<BossAttributeFilterInfo> activeFilterList; // chosen; a superstar has to pass all of them
};
