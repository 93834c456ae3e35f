#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIScreen.h"

class DropDownMenu;
class LayoutElement;
class Text;
class WrestlerTileScript;
enum class SortTypeEnum : int;

// Superstars, side by side.
class BoostedWrestlerItemsScrollerData : public MultiViewScrollerData {
public:
    static constexpr int kSuperstars = 4;
    std::string GetPrefabName() const override { return "momentPoster_boosted_row"; }
    List<Ptr<WrestlerItem>> wrestlerItems;
};

class CellViewBoostedWrestlerGroupInventory_R57 : public Component {
    COMPONENT(CellViewBoostedWrestlerGroupInventory_R57, Component)
public:
    void SetData(const BoostedWrestlerItemsScrollerData& row);
    List<Ref<WrestlerTileScript>> BoostedSSItemController;
};

// Whom the player's moment posters boost.
class BoostedWrestlerInventoryController_R57 : public UIScreen {
    COMPONENT(BoostedWrestlerInventoryController_R57, UIScreen)
public:
    static constexpr const char* Prefab_Name = "frondEnd_BoostedSS_Inventory_Popup_R57";
    ENUM_IN_CLASS(BoostedWrestlerFilterType, Talent = 0, Rarity, Class, Era, Level, ClassTier, Name)
    ENUM_IN_CLASS(SelectBoostedSSFilterType, Talent = 0, Rarity, Class, Era, Level, Name, ClassTier, Count) // as the menu lists them

    static SortTypeEnum currentSortType; // what the tiles show beside the face

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;

    void OnClickSelectBoostedSSFilterTypeOpen();
    void OnClickSelectBoostedSSFilterType(int button); // a SelectBoostedSSFilterType
    static std::string GetSelectBoostedSSFilterTypeName(int button);
    void OnClickReserveButton(); // turns the order round

    // Parts of the template
    Ref<MultiViewScrollerController> scroller;
    Ref<DropDownMenu> filterMenu;
    Ref<Text> mSelectBoostedSSTypeText, mBoostedSSCountText;
    Ref<Transform> mSortArrowImage;
    Ref<SceneObject> nobody;
    Ref<LayoutElement> listPlace; // as high as its rows, up to the most that a phone can show

private:
    void Populate();
    void SortDisplayedBoostedSSList(List<Ptr<WrestlerItem>>& superstars) const;

    BoostedWrestlerFilterType mSelectFilterType = BoostedWrestlerFilterType::Talent;
    bool isDecendingSort = true;
};
