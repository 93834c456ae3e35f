#pragma once
#include "engine/core/Callback.h"
#include "superstars/Forward.h"
#include "ui/lists/ScrollerController.h"
#include "ui/stack/UIScreen.h"

class BeltItem_R39;
class MultiViewScrollerController;
class Text;

// Those who may wear a belt; one of them gets it. Pushed as "frontEnd_equip_strap_r48".
class StrapEquipController_R48 : public UIScreen {
    COMPONENT(StrapEquipController_R48, UIScreen)
public:
    static void OpenSuperstar(const Ptr<WrestlerItem>& wrestler); // his own page
    static void ShowStrapEquipPopup(const Ptr<BeltItem_R39>& belt, Callback<bool> equipped);
    // Gives him the belt in place of his own, or takes it off when he wears it. First whoever helps several superstars has to let
    // some of them go, then the price is asked, if there is one. `done` hears of the server's answer.
    static void ReplaceBelt(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, Callback<bool> done);
    // Whoever helps several superstars may keep only one of them when his belt goes: the wearer of this belt, or the one who gets it.
    static Ptr<WrestlerItem> FindWhoHelpsTooMany(const Ptr<BeltItem_R39>& belt, const WrestlerItem& wrestler);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus(const std::string& previousScreenShortName) override;
    void PopulateData(bool keepPosition);

    Ref<MultiViewScrollerController> mMultiScroller;
    Ref<Text> requirement;
    Ref<SceneObject> nobody; // may wear it

private:
    static void ConfirmReplaceBelt(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, Callback<bool> done);
    static void EquipBelt(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, Callback<bool> done);
    void GetListSS();
    void PopulateSSList(bool keepPosition);
    void OnDataPopulateCallback(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);

    Ptr<BeltItem_R39> beltItem;
    Callback<bool> equipCallback;
    List<Ptr<WrestlerItem>> listEquipableSS, listWearbleSS; // those who have the stars for it, and those who lack them
};
