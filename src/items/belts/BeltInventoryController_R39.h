#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class BeltInventoryDetail_R39;
class BeltItem_R39;
class BeltRuneCurrencyController_R39;
class RosterSuperStarBeltController;
class RuneItem_R39;
class Text;
class TitlesTabController;
class UITweenController;

// All belts for one superstar: the one that he wears beside the one that is picked. Pushed as "frontEnd_belt_inventory" with
// "currentWrestler", and "Roster_Belt_Ctl_Key" for the panel that opened it. What costs something is asked within the screen.
class BeltInventoryController_R39 : public UIScreen {
    COMPONENT(BeltInventoryController_R39, UIScreen)
public:
    static constexpr char TemplateName[] = "frontEnd_belt_inventory";
    ENUM_IN_CLASS(BeltInventoryState, Main = 0, Confirming_Equip, Confirming_UnEquip, Confirming_Dusting, Remove_Rune)

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override; // closes what is asked first
    void CloseScreen() override;
    void Home() override;
    void OnFocus() override;
    void OnEnabled() override;

    void EventBeltItemSelected(Ptr<BeltItem_R39> belt); // a second tap lets go
    void OnEquipOrUnEquipBeltClicked(bool isEquip);
    void OnDustingBeltClicked(); // begins a sale with the picked one
    void DisplayReinforceStrapScreen(const Ptr<BeltItem_R39>& belt);
    void AskToRemoveRune(const Ptr<RuneItem_R39>& rune);
    void OnEquipBeltConfirmedClicked();
    void OnEquipBeltCancelClicked();
    const Ptr<WrestlerItem>& Wrestler() const { return currentWrestler; }

    Ref<TitlesTabController> page;
    Ref<BeltInventoryDetail_R39> beltEquippedCtl, beltSelectedCtl;
    // What is asked
    Ref<SceneObject> objBlackCover, objBeltConfirming;
    Ref<Text> lblBeltConfirmingTitle;
    List<Ref<BeltInventoryDetail_R39>> beltEquipConfirming; // the picked belt or a rune, and the one that is worn
    Ref<BeltRuneCurrencyController_R39> totalCurrencyConfirmPopup, totalCurrencyNeedConfirmPopup; // what there is, and the price
    Ref<UITweenController> tweenEquipBelt, tweenReplaceBelt, tweenRemoveBelt;

private:
    void OnBeltDataUpdated(bool) { DisplayData(); }
    void DisplayData();
    void OnSaleChanged();
    void DisplayConfirmPopup();
    bool AsksToBreakTrainer(bool isEquip);
    Routine IE_OnBreakTraineeCallback(bool isEquip);
    void Send(const Ptr<BeltItem_R39>& belt, const Ref<UITweenController>& tween);
    void LetGo();

    BeltInventoryState inventoryState = BeltInventoryState::Main;
    Ptr<WrestlerItem> currentWrestler;
    Ptr<BeltItem_R39> m_picked;
    Ptr<RuneItem_R39> runeSelectedForUnequip;
    Ref<RosterSuperStarBeltController> rosterBeltCtl;
};
