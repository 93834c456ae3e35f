#include "factions/invasion/arena/InvasionPrizes.h"

#include "engine/scene/Instantiate.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/TemplateParts.h"

void ShowPrizes(const List<Ptr<RewardEntry>>& rewards, const Ref<SceneObject>& place, const Ref<SceneObject>& tile)
{
    Empty(place);
    for (const Ptr<RewardEntry>& reward : rewards)
        Instantiate(tile, place)->GetComponentBelow<RewardTileScript>(Inactive::Include)->Populate(reward, {.rootScale = 0.75f});
}
