#pragma once
#include "superstars/Forward.h"
#include "ui/lists/MultiViewScrollerController.h"

// The row of a move in lists; MoveInfoTileScript shows it.
class MoveTileCell : public MultiViewScrollerData {
public:
    using OnClickCallback = Callback<Ptr<MoveTileCell>>;

    std::string GetPrefabName() const override { return isPreview ? "frontEnd_move_cell_preview" : "frontEnd_tile_move"; }
    Ptr<MoveTileCell> ShallowCopy() const { return New<MoveTileCell>(*this); }
    void OnClick() { onClick(std::static_pointer_cast<MoveTileCell>(shared_from_this())); }

    Ptr<WrestlerItem> wrestler;
    Ptr<AbilityItem> ability;
    bool unlocked = true;
    bool showMaxLevel = false;
    OnClickCallback onClick;
    int ability_unlock_level = 5; // stars from which a locked one can be used
    bool isPreview = false;       // shows the highest level instead of the present one
    bool isSelected = false;
    std::string highlightColor; // of values that rise, as in rich text
};

// The heading of a section.
class MoveTileSection : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_tile_move_section"; }

    std::string sectionName;
};
