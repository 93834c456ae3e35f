#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class Button;
class RosterSuperStarBeltController;
class Text;
class TitlesTabController;

// A belt with what it does, beside another one.
class BeltInventoryDetail_R39 : public Component {
    COMPONENT(BeltInventoryDetail_R39, Component)
public:
    void Populate(const Ptr<BeltItem_R39>& belt, const std::string& otherwise); // what it says without one
    Ref<BeltItemDisplayController_R39> beltItemDisplay;
    Ref<Text> words;
    Ref<SceneObject> slotParent, slotTemplate; // a tap on a plate asks whether to take it off

private:
    void ShowPlates(const BeltItem_R39& belt);
};

// All belts for one superstar: the one that he wears beside the one that is picked. Pushed as "frontEnd_belt_inventory" with
// "currentWrestler", and "Roster_Belt_Ctl_Key" for the panel that opened it.
class BeltInventoryController_R39 : public UIScreen {
    COMPONENT(BeltInventoryController_R39, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override; // ends a sale first
    void CloseScreen() override;
    void Home() override;
    void OnFocus() override;
    void OnEnabled() override;
    void OnDisabled() override;

    void OnClickEquip();
    void OnClickUnequip();
    void OnClickReinforce();

    Ref<TitlesTabController> page;
    Ref<BeltInventoryDetail_R39> beltEquippedCtl, beltSelectedCtl;
    Ref<Button> equipButton, unequipButton, reinforceButton;

private:
    void OnPicked(Ptr<BeltItem_R39> belt);
    void OnBeltDataUpdated(bool) { Refresh(); }
    void Refresh();
    void PutOn(const Ptr<BeltItem_R39>& belt);

    Ptr<WrestlerItem> currentWrestler;
    Ptr<BeltItem_R39> m_picked;
    Ref<RosterSuperStarBeltController> rosterBeltCtl;
};
