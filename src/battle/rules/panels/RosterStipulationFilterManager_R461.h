#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class BattleScoreData;
class RosterInventoryController;
class StipulationFilterCategory_R461;

// Lets the player see only the superstars who can score in certain ways.
class RosterStipulationFilterManager_R461 : public Component {
    COMPONENT(RosterStipulationFilterManager_R461, Component)
public:
    void Populate(const List<std::string>& ruleIDs, const Ref<RosterInventoryController>& roster);
    List<Ptr<WrestlerItem>> FilterListByBattleScore(List<Ptr<WrestlerItem>> wrestlers) const; // who can do all that is chosen

    List<Ptr<BattleScoreData>> listBattleScore; // chosen
    Ref<SceneObject> list;
    Ref<StipulationFilterCategory_R461> categoryPattern;

private:
    void Choose(const Ptr<BattleScoreData>& rule, bool isOn);

    Ref<RosterInventoryController> m_roster;
};
