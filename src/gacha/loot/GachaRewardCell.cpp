#include "gacha/loot/GachaRewardCell.h"

#include "core/OptionalFields.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(GachaRewardCell)
{
    TEMPLATE("Prefabs/frontEnd_gacha_reward_cell");
    FIELDS(layoutSpawnPoint, tilePrefab)
}
DESCRIBE(GroupRewardHeader)
{
    TEMPLATE("Prefabs/frontEnd_gacha_reward_header");
    FIELDS(txtTitle, LeagueIcon)
    OPTIONAL_FIELDS(txtLeague)
}

static GachaRewardTileData::Contests ContestsOf(const Ptr<InventoryItem>& item)
{
    GachaRewardTileData::Contests contests = CSSManager_R44::GetRBEEventsForCSS(item);
    CSSManager_R44::SortInLootStore(contests);
    return contests;
}

void GachaRewardCell::Populate(const Ptr<GachaRewardTileData>& row)
{
    _data = row;
    Empty(layoutSpawnPoint);
    for (int i = 0; i < row->lstItemReward.Count(); ++i) {
        const Ptr<InventoryItem>& item = row->lstItemReward[size_t(i)];
        const Ref<GachaRewardTileScript> tile = Instantiate(tilePrefab, layoutSpawnPoint)->GetComponent<GachaRewardTileScript>();
        tile->OnClickCallback = OnClickCallback;
        if (item->ItemType == InventoryItemType::Shard && i < row->lstGachaRewardTile.Count()) {
            const Ptr<GachaRewardTileData>& shards = row->lstGachaRewardTile[size_t(i)];
            if (shards->CSSRBEEventsList.empty()) shards->AddCSSRBEEventsToList(ContestsOf(item));
            tile->Populate(shards);
        } else {
            if (row->CSSRBEEventsList.Count() <= i) row->AddCSSRBEEventsToList(ContestsOf(item));
            tile->Populate(item, row->amount[size_t(i)], row, i);
        }
    }
}

void GroupRewardHeader::Populate(std::string_view title, const std::string& league)
{
    Write(txtTitle, ToUpper(title));
    const bool hasLeague = txtLeague && !league.empty();
    if (hasLeague) Write(txtLeague, league);
    Switch(LeagueIcon, hasLeague);
}
