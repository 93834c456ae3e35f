#pragma once
#include "gacha/opening/RewardContainer.h"

class ZQXText;

// One reward in the summary of opened bags: the item's own tile, and below it how many.
class GrabbagContainerTileScript : public RewardContainer {
    COMPONENT(GrabbagContainerTileScript, RewardContainer)
public:
    void Populate(const Ptr<RewardEntry>& entry, PosterTileMode posterMode);
    void SetTileSpawnPointPosition(); // of a skin: nearer to its superstar
    void RevealContent(bool onGrid);
    void OnClickPoster(Ref<PosterTileScript> tile);

private:
    void PopulateGachaRevealTile(PosterTileMode posterMode);
    void ShowPosterAmount(PosterTileScript& tile);

    // Plain, in training points, in the currency of second skins, in shards.
    Ref<ZQXText> lblAmount, lblAmountWithTP, lblAmountWithSpindle, lblAmountWithShard;
    Ref<SceneObject> objAmount, objAmountWithTP, objAmountWithSpindle, objAmountWithShard;
};
