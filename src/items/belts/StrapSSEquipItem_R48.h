#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "superstars/Forward.h"
#include "ui/lists/MultiViewScrollerController.h"

class BeltItem_R39;
class BeltSlotTileController_R39;
class Image;
class Text;
class WrestlerTileScript;

// One superstar who may wear a belt.
class SSEquipStrapRow : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override;

    Ptr<WrestlerItem> wrestler;
    Ptr<BeltItem_R39> beltItem; // that he may get
};

// Its cell: the superstar with the belt that he wears now, and what can be done.
class StrapSSEquipItem_R48 : public Component {
    COMPONENT(StrapSSEquipItem_R48, Component)
public:
    void Populate(const Ptr<WrestlerItem>& wrestler, const Ptr<BeltItem_R39>& belt, Callback<bool> equipped);
    void UpdateUI();
    void UpdateRune();
    void UpdateTileColor();

    void OnEquipClick() { ReplaceBelt(); }
    void OnReplaceClick() { ReplaceBelt(); }
    void OnManagerClick(); // shows him where he can get the stars that he lacks

    // Parts of the template
    Ref<WrestlerTileScript> mTile;
    Ref<Text> nameValue, nickNameValue;
    Ref<SceneObject> buttonEquip, buttonReplace, buttonManager; // one of them is shown
    Ref<SceneObject> cssGroup;                                  // a contest helps him
    Ref<SceneObject> ownBelt;                                   // that he wears now
    Ref<SceneObject> objSlotSpawn, slotTile;                    // its places
    Ref<SceneObject> lineObj;                                   // one of them is for medals
    Ref<Image> strapIcon;
    List<Ref<Image>> Images; // in the colour of his state
    Color colEquip, colEquiped, colManager;

private:
    void ReplaceBelt();

    Ptr<WrestlerItem> wrestler;
    Ptr<BeltItem_R39> beltItem;
    Callback<bool> equipCallback;
    List<Ref<BeltSlotTileController_R39>> lstBeltSlot; // grows, and is used again
};
