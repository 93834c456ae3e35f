#pragma once
#include "engine/core/Callback.h"
#include "superstars/Forward.h"
#include "ui/lists/MultiViewScrollerController.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class Text;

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
    struct Belt {
        Ptr<BeltItem_R39> item;
        bool isSelected = false;
    };
    std::string GetPrefabName() const override { return "frontEnd_belt_inventory_row"; }

    List<Belt> belts;
    Ptr<WrestlerItem> forWhom; // whose inventory it is; may be none
    Callback<Ptr<BeltItem_R39>> callback;
};

// ---- Their cells

class CellViewBeltRaritySection : public Component {
    COMPONENT(CellViewBeltRaritySection, Component)
public:
    void Populate(const Ptr<BeltRaritySectionData>& row);
    void ChangeCollapseState();

    Ref<Text> lbSectionTitle;
    List<Ref<SceneObject>> objCollapseIcon; // of a collapsed and of an open section

private:
    Ptr<BeltRaritySectionData> _beltRaritySectionData;
};

class CellViewBeltGroupInventory : public Component {
    COMPONENT(CellViewBeltGroupInventory, Component)
public:
    void Populate(const Ptr<BeltItemsScrollerData>& row);
    List<Ref<BeltItemDisplayController_R39>> beltItemCtl;
    List<Ref<SceneObject>> beltBGGlow; // marks chosen ones
};
