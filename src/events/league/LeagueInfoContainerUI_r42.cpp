#include "events/league/LeagueInfoContainerUI_r42.h"

#include "engine/scene/Instantiate.h"
#include "events/league/LeagueFeatureTile_r42.h"
#include "events/league/LeagueOpenings.h"
#include "events/league/PlayerLeagueData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(LeagueInfoContainerUI_r42)
{
    FIELDS(featureUnlockItemPrefabs, featureUnlockContainer, textNoFeatureUnlock, rewardTile, rewardContainer)
}

// Exactly so many are shown.
template <class T>
static void Provide(List<Ref<T>>& tiles, size_t count, const Ref<T>& prefab, const Ref<SceneObject>& container)
{
    while (tiles.size() < count) tiles.Add(Instantiate(prefab, container));
    for (size_t i = 0; i < tiles.size(); ++i) Switch(tiles[i], i < count);
}

void LeagueInfoContainerUI_r42::Populate(const Ptr<PlayerLeagueData>& league)
{
    List<LeagueOpening> openings = LeagueOpening::Features(league->Level);
    openings.AddAll(LeagueOpening::Chapters(league->Level));
    Provide(listFeature, openings.size(), featureUnlockItemPrefabs, featureUnlockContainer);
    for (size_t i = 0; i < openings.size(); ++i) listFeature[i]->Show(openings[i]);
    Switch(textNoFeatureUnlock, openings.empty());

    const List<Ptr<RewardEntry>> rewards = league->GetLeagueRewardEntries();
    Switch(rewardContainer, !rewards.empty());
    Provide(listReward, rewards.size(), rewardTile, rewardContainer);
    for (size_t i = 0; i < rewards.size(); ++i) listReward[i]->GetComponentBelow<RewardTileScript>()->Populate(rewards[i]);
}
