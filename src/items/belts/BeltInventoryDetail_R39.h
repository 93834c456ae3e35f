#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class BeltSlotTileController_R39;
class ButtonSpriteController_R39;
class NonBuffRuneEffectTile_R39;
class RuneDetail_R39;
class RuneItem_R39;
class RuneTooltipDisplay_R39;
class Text;

// A belt with what it does, beside another one in the belt inventory.
class BeltInventoryDetail_R39 : public Component {
    COMPONENT(BeltInventoryDetail_R39, Component)
public:
    ENUM_IN_CLASS(BeltDetailSlotState, Empty = 0, Filled)

    void Populate(const Ptr<BeltItem_R39>& belt, const std::string& otherwise); // what it says without one
    void Populate(const Ptr<RuneItem_R39>& rune);                               // a rune in a belt's stead
    void HideAllData();

    void OnClickEquip();
    void OnclickReinfoce();
    void OnDustingClicked();
    void OnShowRuneTooltipInfoClicked(const std::string& slotId);

    Ref<SceneObject> objEmptyBeltSlot, objBeltDetails;
    Ref<Text> emptyWords, words;
    Ref<BeltItemDisplayController_R39> beltItemDisplay;
    Ref<NonBuffRuneEffectTile_R39> beltBonusTile;
    List<Ref<NonBuffRuneEffectTile_R39>> setBonusesTile;
    Ref<SceneObject> bonuses;                  // their row
    Ref<SceneObject> slotParent, slotTemplate; // its plates; a tap tells about one
    Ref<SceneObject> buttons;
    Ref<ButtonSpriteController_R39> ButtonEquip, ButtonReinforge, ButtonDust;
    Ref<Text> lblButtonEquip;
    Ref<RuneTooltipDisplay_R39> runeTooltipDisplay;
    Ref<RuneDetail_R39> runeDetail;

private:
    void ShowPlates();
    void ShowButtons();

    Ptr<BeltItem_R39> currentBelt;
    BeltDetailSlotState currentState = BeltDetailSlotState::Empty;
};
