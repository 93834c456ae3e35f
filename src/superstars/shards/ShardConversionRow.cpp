#include "superstars/shards/ShardConversionRow.h"

#include "engine/core/Format.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/ProgressBar.h"
#include "ui/TemplateParts.h"

DESCRIBE(ShardConversionWrestlerTile) { FIELDS(wrestlerTile, root, checkImage) }
DESCRIBE(ShardConversionWrestlerRow) { FIELDS(tiles) }

ShardConversionRowData::ShardConversionRowData() : mode(WrestlerTileMode::ShardConversion) {}

void ShardConversionWrestlerTile::UpdateData(const ShardPicks::Source& source, const ShardConversionRowData& row)
{
    data = source;
    Switch(root, bool(data));
    if (!data) return;
    wrestlerTile->TileMode = row.mode;
    wrestlerTile->OnClickCallback = [tapped = row.tapped, source](const Ref<WrestlerTileScript>&) { tapped(source); };
    wrestlerTile->Populate(data->wrestler);
    wrestlerTile->SetWrestlerPosterMaxLevel(row.isAtMaxLevel);
    UpdateUI();
}

void ShardConversionWrestlerTile::UpdateUI()
{
    if (!data) return;
    const int owned = data->owned, left = owned - data->shardPicked;
    Switch(checkImage, data->isSelected);
    const Ref<ProgressBar>& shards = wrestlerTile->shardProgress;
    wrestlerTile->SetActiveShardProgress(true);
    if (!shards) return;
    shards->SetFillAmount(owned ? float(left) / float(owned) : 1);
    shards->SetText(Format(data->shardPicked > 0 ? "<color=@short>{0}</color>/{1}" : "{0}/{1}", left, owned));
}

void ShardConversionWrestlerRow::SetData(const ShardConversionRowData& row)
{
    for (int place = 0; place < tiles.Count(); ++place)
        tiles[place]->UpdateData(place < row.sources.Count() ? row.sources[place] : nullptr, row);
}
void ShardConversionWrestlerRow::Refresh()
{
    for (const Ref<ShardConversionWrestlerTile>& tile : tiles) tile->UpdateUI();
}
