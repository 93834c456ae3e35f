#pragma once
#include "superstars/shards/ShardPicks.h"
#include "ui/lists/MultiViewScrollerController.h"

class WrestlerTileScript;
enum class WrestlerTileMode : int;

// Superstars who can give shards, side by side.
class ShardConversionRowData : public MultiViewScrollerData {
public:
    static constexpr int CELL_COUNT = 4;
    std::string GetPrefabName() const override { return "frontEnd_shard_conversion_row"; }

    ShardConversionRowData();
    List<ShardPicks::Source> sources;
    WrestlerTileMode mode;     // of its tiles; ShardConversion unless said otherwise
    bool isAtMaxLevel = false; // what they would give to: they can't
    Callback<const ShardPicks::Source&> tapped;
};

class ShardConversionWrestlerTile : public Component {
    COMPONENT(ShardConversionWrestlerTile, Component)
public:
    void UpdateData(const ShardPicks::Source& source, const ShardConversionRowData& row); // none hides it
    void UpdateUI();

    // Parts of the template
    Ref<WrestlerTileScript> wrestlerTile;
    Ref<SceneObject> root, checkImage;

private:
    ShardPicks::Source data;
};

class ShardConversionWrestlerRow : public Component {
    COMPONENT(ShardConversionWrestlerRow, Component)
public:
    void SetData(const ShardConversionRowData& row);
    void Refresh();

    List<Ref<ShardConversionWrestlerTile>> tiles;
};
