#include "gacha/results/GachaSummaryRewardCell_R54.h"

#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "gacha/opening/GachaContainerTileScript.h"
#include "items/RewardEntry.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(GachaSummaryRewardCell_R54) { FIELDS(spawnPoint, rewardTilePrefab) }
DESCRIBE(GroupGachaSummaryRewardHeader_R54) { FIELDS(txtTitle) }

void GachaSummaryRewardCell_R54::Populate(const Ptr<GachaTileData_R54>& row)
{
    m_row = row;
    Empty(spawnPoint);
    for (const Ptr<RewardEntry>& reward : row->rewardEntries) {
        const Ref<GachaContainerTileScript> tile = Instantiate(rewardTilePrefab, spawnPoint)->GetComponent<GachaContainerTileScript>();
        tile->Populate(reward, PosterTileMode::PosterReveal, /*isSummary=*/true);
        tile->RevealContent(/*onGrid=*/false);
    }
}

void GroupGachaSummaryRewardHeader_R54::Populate(std::string_view title) { Write(txtTitle, ToUpper(title)); }
