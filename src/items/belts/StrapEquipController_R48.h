#pragma once
#include "engine/core/Callback.h"
#include "superstars/Forward.h"
#include "ui/lists/ScrollerController.h"
#include "ui/stack/UIScreen.h"

class BeltItem_R39;
class MultiViewScrollerController;
class Text;
class WrestlerTileScript;

// Those who may wear a belt; a tap puts it on. Pushed as "frontEnd_equip_strap_r48".
class StrapEquipController_R48 : public UIScreen {
    COMPONENT(StrapEquipController_R48, UIScreen)
public:
    static void OpenSuperstar(const Ptr<WrestlerItem>& wrestler); // his own page
    static void ShowStrapEquipPopup(const Ptr<BeltItem_R39>& belt);
    // Or takes it off, when he wears it. Asks first when that costs something. `done` runs once the server has answered.
    static void PutOn(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, Callback<> done);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<MultiViewScrollerController> scroller;
    Ref<Text> requirement;

private:
    bool HasStars(const WrestlerItem& wrestler) const;
    std::string StarRequirement() const;
    void ShowHowToGrow(const Ptr<WrestlerItem>& wrestler);
    void PopulateTile(Ref<WrestlerTileScript> tile, Ptr<WrestlerItem> wrestler);
    void PopulateRow(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);

    Ptr<BeltItem_R39> beltItem;
};
