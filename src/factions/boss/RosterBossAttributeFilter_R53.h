#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/scene/Component.h"
#include "factions/boss/BossAttributeFilterInfo.h"

class BossItem;
class BuffData;
class PlayerBoostData;
class RosterInventoryController;
class StipulationFilterCategory_R461;

// Lets the player see only the superstars whose moves a faction boss rewards.
class RosterBossAttributeFilter_R53 : public Component {
    COMPONENT(RosterBossAttributeFilter_R53, Component)
public:
    using Category = BossAttributeFilterInfo::Category;
    using Toggles = Map<Category, List<BossAttributeFilterInfo>>;

    void Populate(const Ptr<BossItem>& boss, const Ref<RosterInventoryController>& roster);
    static Toggles TogglesOf(const BossItem& boss); // in the order of its attributes

    List<BossAttributeFilterInfo> activeFilterList; // chosen; a superstar has to pass all of them

private:
    void UpdateFilterList(bool isOn, const BossAttributeFilterInfo& toggle);

    Ref<RosterInventoryController> rosterInventoryController;

    // Parts of the template
    Ref<SceneObject> list, rowPattern;
    Ref<StipulationFilterCategory_R461> categoryPattern;
};
