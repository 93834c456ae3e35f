#pragma once
#include "gacha/opening/RewardContainer.h"

class Text;

// A frame for a reward of a shop, with the item's own tile.
class VersusShopGrabbagContainerTileScript_R36 : public RewardContainer {
    COMPONENT(VersusShopGrabbagContainerTileScript_R36, RewardContainer)
public:
    void Populate(const Ptr<RewardEntry>& entry, PosterTileMode mode);

    Ref<Text> txtPosterVal; // the training points of a poster that recruits nobody
};
