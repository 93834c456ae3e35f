#pragma once
#include "engine/core/Callback.h"
#include "superstars/Forward.h"
#include "ui/lists/MultiViewScrollerController.h"

class BeltInventoryScrollerItemController_R39;
class BeltItem_R39;
class BeltItemDisplayController_R39;
class CollapseButton_R39;
class Image;
class RectTransform;
class Text;
class TitlesTabController;

// ---- What lists of belts are made of

class BeltInventoryScrollerData : public MultiViewScrollerData {};

// The heading of a rarity. A tap hides or shows its belts.
class BeltRaritySectionData : public BeltInventoryScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_belt_inventory_section"; }

    std::string rarity; // its id
    int quantity = 0;
    bool isCollapsed = false;
    Callback<std::string> changeCollapseStateCallback;
};

// Two belts side by side.
class BeltItemsScrollerData : public BeltInventoryScrollerData {
public:
    static constexpr size_t kBelts = 2;
    std::string GetPrefabName() const override { return "frontEnd_belt_inventory_row"; }

    List<Ptr<BeltItem_R39>> beltItems;
    std::vector<bool> m_BeltItemsBadgeCache;      // for each: something new would help it
    Ref<TitlesTabController> titlesTabController; // whose list it is
    Callback<Ref<BeltInventoryScrollerItemController_R39>> callback;
};

// ---- Their cells

class CellViewBeltInventoryScroller : public Component {
    COMPONENT(CellViewBeltInventoryScroller, Component)
public:
    virtual void SetData(const Ptr<BeltInventoryScrollerData>& data) { _data = data; }

protected:
    Ptr<BeltInventoryScrollerData> _data;
};

class CellViewBeltRaritySection : public CellViewBeltInventoryScroller {
    COMPONENT(CellViewBeltRaritySection, CellViewBeltInventoryScroller)
public:
    void SetData(const Ptr<BeltInventoryScrollerData>& data) override;
    void Populate();
    void ChangeCollapseState();

    Ref<Text> lbSectionTitle;
    Ref<CollapseButton_R39> objCollapseIcon;

private:
    Ptr<BeltRaritySectionData> _beltRaritySectionData;
};

class CellViewBeltGroupInventory : public CellViewBeltInventoryScroller {
    COMPONENT(CellViewBeltGroupInventory, CellViewBeltInventoryScroller)
public:
    void SetData(const Ptr<BeltInventoryScrollerData>& data) override;
    void Populate();
    List<Ref<BeltInventoryScrollerItemController_R39>> beltItemCtl;

private:
    Ptr<BeltItemsScrollerData> _beltGroupItemData;
};

// One belt in a row.
class BeltInventoryScrollerItemController_R39 : public Component {
    COMPONENT(BeltInventoryScrollerItemController_R39, Component)
public:
    // For a superstar it tells whether he can wear the belt.
    void Populate(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& forWhom, bool isChosen, bool isMassSell);
    void Populate(const Ptr<BeltItem_R39>& belt, bool hasBadge, const Ref<TitlesTabController>& owner);
    void OnBeltSelected();
    void OnFrame() override; // what is new and stands within the list has been seen
    const Ptr<BeltItem_R39>& Belt() const { return beltItemR39; }

    Callback<Ref<BeltInventoryScrollerItemController_R39>> callBack;

    // Parts of the template
    Ref<BeltItemDisplayController_R39> beltItemDisplay;
    Ref<SceneObject> beltBGGlow, massSellTick; // chosen, chosen for a sale
    Ref<SceneObject> objNewBadge, mBadgeBeltIndividual;

private:
    Ptr<BeltItem_R39> beltItemR39;
    Ref<TitlesTabController> m_owner;
};
