#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "ui/lists/ScrollerController.h"

class Button;
class Image;
class MultiViewScrollerController;
class RoomCounter;
class StrapMassSellController_R48;
class Text;

// The player's belts, which he calls titles: a page of the roster, and the list from which a superstar gets one. Belts that the
// player has had before his eyes are no longer new when he leaves. To sell several, he picks them in the list.
class TitlesTabController : public Component {
    COMPONENT(TitlesTabController, Component)
public:
    ENUM_IN_CLASS(BeltInventoryFilter, None = 0, New, InUse)

    void Populate(bool isRefreshBeltDetail); // ends a sale
    // Those that fit the superstar come first, and a tap picks one for him.
    void PopulateFor(const Ptr<WrestlerItem>& wrestler, Callback<Ptr<BeltItem_R39>> onPicked);
    void ShowPicked(const Ptr<BeltItem_R39>& belt); // may be none
    bool IsSelling() const { return IsMassSell; }
    void DisplayData();
    void SetBeltSeen();
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    void OnChangeBeltFilter(BeltInventoryFilter filter); // a second tap takes it off
    void OnToggleCollapseAll();
    void LeaveNewFilter(); // whoever has listed the new ones has seen them
    void OnExtendBeltInventorySlotClicked();
    void OnClickBeltItem(Ptr<BeltItem_R39> belt);

    // ---- Selling several
    void OnClickMassSellButton();
    void OnClickCancel();

    Ref<MultiViewScrollerController> scroller;
    Ref<Image> imgBtnNewFilter, imgBtnInUseFilter;
    Color filterOffColor, filterOnColor;
    Ref<Text> lblFilterNewValue;
    Ref<RoomCounter> room;
    Ref<Button> massSellButton;
    Ref<StrapMassSellController_R48> massSell;
    Ref<SceneObject> browseBar, nothingToShow;

private:
    using Belts = BeltRuneManager_R39::Belts;
    void OnBeltDataUpdated(bool) { DisplayData(); }
    void AddRarity(const std::string& rarity, Belts belts, List<Ptr<ScrollerDataBase>>& rows);
    void ChangeCollapseState(std::string rarity);
    void PickForSale(const Ptr<BeltItem_R39>& belt);
    void OnSold(bool success);
    void EndSale();
    void PopulateCell(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);

    Ptr<WrestlerItem> currentWrestler; // none on the roster's page
    Callback<Ptr<BeltItem_R39>> m_onPicked;
    BeltInventoryFilter beltInvFilter = BeltInventoryFilter::None;
    std::string m_pickedId;
    List<std::string> m_rarities;                 // that are listed
    List<std::string> listBeltRarityCollapsedR48; // for as long as the page lives
    Belts m_BeltSeenLst, listMassSell;
    int totalBeltDisplay = 0;
    bool IsMassSell = false;
};
