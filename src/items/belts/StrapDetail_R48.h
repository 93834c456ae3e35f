#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class BeltRuneCurrencyController_R39;
class BeltSlotTileController_R39;
class SkillPlatesDetailInfo_R48;
class StrapAndSetBonus_R48;
class StrapStatsInfo_R48;
class Text;
class WrestlerTileScript;

// All there is to say of a belt: its picture with those who may wear it, its places, its bonuses and the sums of what it does.
class StrapDetail_R48 : public Component {
    COMPONENT(StrapDetail_R48, Component)
public:
    void Populate(const Ptr<BeltItem_R39>& belt);
    void UpdateStats();
    void OpenStrapDetail(); // in a popup
    void OnClickWrestlerTile(Ref<WrestlerTileScript> tile);
    void OnClickBeltSlot(Ref<BeltSlotTileController_R39> tile);

    // Parts of the template
    Ref<BeltItemDisplayController_R39> beltDisplay;
    Ref<Text> strapRarity, wornBy, groups;
    Ref<SceneObject> objSlotSpawn, slotTile; // where its places come, and one of them
    Ref<SceneObject> skillPlatesText;        // one of them is for medals
    Ref<SceneObject> noBonusText;
    Ref<StrapStatsInfo_R48> strapStats;
    Ref<StrapAndSetBonus_R48> strapBonus;
    Ref<SkillPlatesDetailInfo_R48> skillPlatesInfo;
    Ref<BeltRuneCurrencyController_R39> removeCost;

private:
    void ShowSlots();

    Ptr<BeltItem_R39> beltItem;
    List<Ref<BeltSlotTileController_R39>> m_slots; // used again
};
