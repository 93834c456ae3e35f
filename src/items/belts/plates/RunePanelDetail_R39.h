#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class BeltItem_R39;
class BeltSlot_R39;
class BeltSlotTileController_R39;
class Button;
class ButtonSpriteController_R39;
class RuneDetail_R39;
class RuneItem_R39;
class Text;

// Half of the rune inventory's foot: the rune that is chosen in the list, or the one that sits in the chosen place of the belt,
// with what can be done to it. The screen does it.
class RunePanelDetail_R39 : public Component {
    COMPONENT(RunePanelDetail_R39, Component)
public:
    ENUM_IN_CLASS(DETAIL_RUNE_ACTION, SELL = 0, EQUIP, REMOVE, UPGRADE)
    using ActionCallback = Callback<Ref<RunePanelDetail_R39>, DETAIL_RUNE_ACTION>;

    void SetRuneDetailType(bool isSkillRune);
    void Populate(const Ptr<BeltItem_R39>& belt, const Ptr<RuneItem_R39>& rune, ActionCallback onAction);
    void PopulateBeltSlot(const Ptr<BeltItem_R39>& belt, const Ptr<BeltSlot_R39>& slot, ActionCallback onAction);
    void RefreshUi();
    void UpdateRuneDetailText(const std::string& text); // what it says in place of a rune
    void HideButtons();                                 // it only shows, for now

    void OnClickEquipButton() { Report(DETAIL_RUNE_ACTION::EQUIP); }
    void OnClickRemoveButton() { Report(DETAIL_RUNE_ACTION::REMOVE); }
    void OnClickSellButton() { Report(DETAIL_RUNE_ACTION::SELL); }
    void OnClickLevelUpButton();

    const Ptr<RuneItem_R39>& RuneItem() const { return selectedRune; }
    bool IsEmpty() const { return !selectedRune; }

    List<Ref<SceneObject>> selectedRuneGroup, equipedRuneGroup; // for a rune of the list, and for one of the belt
    List<Ref<SceneObject>> buffRuneObjGroup, skillRuneObjGroup;
    Ref<RuneDetail_R39> runeDetail;
    Ref<Text> textRuneDetail;              // without a rune
    Ref<SceneObject> equipedObj;           // it is on some belt
    Ref<SceneObject> skillRuneEquipedText; // it is on this one
    Ref<SceneObject> slotTileGroup;
    Ref<BeltSlotTileController_R39> slotObj; // a place without a rune
    Ref<Button> equipButton, upgradeButton, sellButton, removeButton;
    Ref<ButtonSpriteController_R39> equipButtonSpriteController, levelUpButtonSpriteController;

private:
    void ShowButtons();
    void Report(DETAIL_RUNE_ACTION action);

    Ptr<BeltItem_R39> selectedBelt;
    Ptr<BeltSlot_R39> selectedSlot;
    Ptr<RuneItem_R39> selectedRune;
    bool isDetailSlot = false;
    ActionCallback actionCallback;
};
