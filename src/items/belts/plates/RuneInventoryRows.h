#pragma once
#include "ui/lists/MultiViewScrollerController.h"

#include <vector>

class CollapseButton_R39;
class Image;
class RuneInventoryScreen_R39;
class RuneItem_R39;
class RuneSetData;
class RuneTileScript_R39;
class Text;

// ---- What the list of runes is made of

// The runes of a set, as the inventory keeps them.
class RuneInventorySectionData : public Shared {
public:
    Ptr<RuneSetData> Set; // none: runes without one
    bool IsHidden = false;
    int SetWeight = 0; // its place in the table
    List<Ptr<RuneItem_R39>> RuneItems;
    int GetCountNew() const;
};

// The heading of a set. A tap hides or shows its runes.
class RuneInventorySection : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_rune_inventory_section_r39"; }

    std::string ID; // of the set; empty for runes without one
    std::string Title;
    int Count = 0;
    bool IsHide = false;
    Ptr<RuneSetData> setData;
    Ref<RuneInventoryScreen_R39> screen;
};

class RuneInventoryRow : public MultiViewScrollerData {
public:
    static constexpr size_t ITEMS_COUNT_PER_ROW = 4;
    std::string GetPrefabName() const override { return "frontEnd_rune_inventory_row_r39"; }

    List<Ptr<RuneItem_R39>> Runes;
    std::vector<bool> skillRuneBadgeState; // for each: a superstar's free place waits for it
    bool isOdd = false;                    // every other section stands on a ground of its own
    Ref<RuneInventoryScreen_R39> screen;
};

// ---- Their cells

class RuneInventorySectionScript_R39 : public Component {
    COMPONENT(RuneInventorySectionScript_R39, Component)
public:
    void Populate(const Ptr<RuneInventorySection>& section);
    void OnTapCollapse();

    Ref<Text> title;
    Ref<Image> setIcon;
    Ref<CollapseButton_R39> collapseButton;

private:
    Ptr<RuneInventorySection> m_section;
};

class RuneInventoryRowScript_R39 : public Component {
    COMPONENT(RuneInventoryRowScript_R39, Component)
public:
    void Populate(const Ptr<RuneInventoryRow>& row);
    void UpdateSelectedStatus();

    List<Ref<RuneTileScript_R39>> lstTile;
    Ref<SceneObject> background;

private:
    void AddRuneTile(size_t place);
    Ptr<RuneInventoryRow> m_row;
};
