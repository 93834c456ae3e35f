#pragma once
#include "engine/core/Routine.h"
#include "gacha/opening/RewardContainer.h"

// A reward on a card that lies face down until it is revealed.
class GachaContainerTileScript_r21 : public RewardContainer {
    COMPONENT(GachaContainerTileScript_r21, RewardContainer)
public:
    void Populate(const Ptr<RewardEntry>& entry, PosterTileMode posterMode);
    void ResetContainer();
    void PopulateGachaRevealTile(const Ptr<RewardEntry>& entry, bool showCurrencyAmount, PosterTileMode posterMode);
    void RevealContent(bool onGrid, bool skip); // with skip it lies there face up at once

    void OnClickPoster(Ref<PosterTileScript> tile);

    bool isSkipAnimation = false;
    Ref<SceneObject> BackCard, RevealEffect;

private:
    void OnTurned();
    Routine DidRevealContent();
};
