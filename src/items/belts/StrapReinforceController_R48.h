#pragma once
#include "engine/core/Callback.h"
#include "ui/stack/UIScreen.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class BeltRuneCurrencyController_R39;
class Button;
class Text;

// Opens the next place of a belt, one after the other. A belt without a bonus may get one with that; the server draws it.
// Pushed as "frontEnd_strap_reinforce_r48" with "belt_item".
class StrapReinforceController_R48 : public UIScreen {
    COMPONENT(StrapReinforceController_R48, UIScreen)
public:
    static void ShowStrapReinforcePopup(const Ptr<BeltItem_R39>& belt);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;
    void OnDisabled() override;

    void OnClickedUnlock();
    void OnTapContinue(); // to the next place, if there is one
    void OnTapBeltBonusInfo();

    // Parts of the template
    Ref<BeltItemDisplayController_R39> beltItemDisplay;
    Ref<Text> notif, beltBonusName, beltCurrencyCost, slotsLeft;
    Ref<SceneObject> infoBtn, unlockGroup, continueGroup;
    Ref<Button> unlockButton;
    Ref<BeltRuneCurrencyController_R39> currency;
    Ref<UITweenController> successTweenController;

private:
    void Populate();
    void ShowBonus();
    void UnlockBeltSlotCallback(const Ptr<BeltItem_R39>& belt, const std::string& bonus, const std::string& slot);

    Ptr<BeltItem_R39> mBeltItem;
};
