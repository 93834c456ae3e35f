#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class BeltItem_R39;
class Button;
class StrapDetail_R48;
class Text;
class UITweenController;

// One belt of the player, with all that can be done to it. Pushed as "frontEnd_strap_info_r48" with "belt_item" and, for a
// superstar who may put it on at once, "current_wrestler".
class StrapInfoController_R48 : public UIScreen {
    COMPONENT(StrapInfoController_R48, UIScreen)
public:
    static constexpr const char *BELT_ITEM = "belt_item", *TARGET_WRESTLER = "current_wrestler";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PopulateData(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler);
    void OnFocus(const std::string& previousScreenShortName) override;
    void OnEnabled() override;

    void OnReinforceClick();
    void OnSellBeltClick();
    void OnClickEquip();
    void OnClickReplaceBelt(); // shows its wearer the others
    void OnClickTakeOff();
    void OnTapQuestionMark();

    Ref<StrapDetail_R48> strapDetail;
    Ref<Text> reinforceCost, sellingPrice;
    Ref<Button> sellButton, equipButton, replaceButton, takeOffButton, reinforceButton;
    Ref<UITweenController> equipVfx;
    Ref<SceneObject> reinforceVfx; // the belt has no bonus yet, and may get one

private:
    void UpdateUI();
    void OnBeltDataUpdated(bool) { UpdateUI(); }
    void ReinforceCallback(bool success);
    void EquipBeltCallback(bool success);
    void OnConfirmSellBelt();
    void SellBeltCallback(bool success, const Value&);

    Ptr<BeltItem_R39> beltItem;
    Ptr<WrestlerItem> targetWrestler;
    bool equipUpdate = false; // the list has put it on somebody: that shows when this screen is back
};
