#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "ui/lists/ScrollerController.h"

class BeltInventoryScrollerItemController_R39;
class Button;
class CollapseButton_R39;
class Image;
class MultiViewScrollerController;
class RoomCounter;
class Text;

// The player's belts, which he calls titles: a page of the roster, and the list from which a superstar gets one. Belts that the
// player has had before his eyes are no longer new when he leaves. To sell several, he picks them in the list.
class TitlesTabController : public Component {
    COMPONENT(TitlesTabController, Component)
public:
    ENUM_IN_CLASS(BeltInventoryFilter, None = 0, New, InUse)

    void Populate(bool isRefreshBeltDetail); // ends a sale
    // Those that fit the superstar come first, and a tap picks one for him.
    void PopulateFor(const Ptr<WrestlerItem>& wrestler, Callback<Ptr<BeltItem_R39>> onPicked, Callback<> onSaleChanged);
    void ShowPicked(const Ptr<BeltItem_R39>& belt); // may be none
    bool IsSelling() const { return IsMassSell; }
    const BeltRuneManager_R39::Belts& ChosenForSale() const { return listMassSell; }
    void DisplayData();
    void SetBeltSeen(); // all that have been before the player's eyes
    void SetBeltSeen(const Ptr<BeltItem_R39>& belt);
    bool BeltSeenCheck(const Ptr<BeltItem_R39>& belt) const;
    static std::string GetTotalNewBeltString();
    void OnEnabled() override;
    void OnDisabled() override;

    void OnChangeBeltFilter(BeltInventoryFilter filter); // a second tap takes it off
    void OnClickShowAll();
    void OnToggleCollapseAll();
    void LeaveNewFilter(); // whoever has listed the new ones has seen them
    void OnExtendBeltInventorySlotClicked();
    void OnClickBeltItem(Ref<BeltInventoryScrollerItemController_R39> item);
    void OnClickBeltItem(const Ptr<BeltItem_R39>& belt);

    // ---- Selling several
    void OnClickMassSellButton() { StartSale(nullptr); }
    void StartSale(const Ptr<BeltItem_R39>& first); // picked already, or none
    void MassSellCancelCallback();
    void SetTopMassSellHeight(float height) { topMassSellHeight = height; } // of the bar, below the title

    // What the rows ask
    Ptr<WrestlerItem> currentWrestler;  // none on the roster's page
    List<std::string> listBeltSelected; // ids
    bool IsMassSell = false;

    Ref<MultiViewScrollerController> scroller;
    Ref<Image> imgBtnNewFilter, imgBtnInUseFilter;
    Color filterOffColor, filterOnColor;
    Ref<Text> lblFilterNewValue;
    Ref<RoomCounter> room;
    Ref<Button> massSellButton;
    Ref<SceneObject> nothingToShow, showAllButton;
    Ref<Text> nothingTitle;
    Ref<CollapseButton_R39> collapseAll;
    Ref<SceneObject> m_BadgeAllFilter; // something new would help a belt that somebody wears

private:
    using Belts = BeltRuneManager_R39::Belts;
    void OnBeltDataUpdated(bool) { DisplayData(); }
    void AddRarity(const std::string& rarity, Belts belts, List<Ptr<ScrollerDataBase>>& rows);
    void ChangeCollapseState(std::string rarity);
    void PickForSale(const Ptr<BeltItem_R39>& belt);
    void SellCallback(bool success);
    void EndSale();
    void MakeRoom();
    void OnDataPopulateCallback(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);

    bool isAllTheRarityCollapsed() const;

    Callback<Ptr<BeltItem_R39>> m_onPicked;
    Callback<> m_onSaleChanged; // it has begun or ended, or others are chosen
    BeltInventoryFilter beltInvFilter = BeltInventoryFilter::None;
    List<std::string> m_rarities;                 // that are listed
    List<std::string> listBeltRarityCollapsedR48; // for as long as the page lives
    Belts m_BeltSeenLst, listMassSell;
    int totalBeltDisplay = 0;
    float topMassSellHeight = 155;
    float m_roomMade = 0; // by which the list is shorter during a sale
    bool m_hasBadge = false;
};
