#pragma once
#include "gacha/opening/RewardContainer.h"

class ClassTierInfoController;
class Image;
class ProgressBar;
class ZQXText;

// One reward on a grid. Fill it, then reveal it:
//
//     tile->Populate(entry, PosterTileMode::PosterReveal, /*isSummary*/ true);
//     tile->RevealContent(/*onGrid*/ false);
class GachaContainerTileScript : public RewardContainer {
    COMPONENT(GachaContainerTileScript, RewardContainer)
public:
    void Populate(const Ptr<RewardEntry>& entry, PosterTileMode posterMode, bool isSummary);
    void ResetContainer();
    void PopulateGachaRevealTile(const Ptr<RewardEntry>& entry, bool showCurrencyAmount, PosterTileMode posterMode);
    void SetTileSpawnPointPosition(); // of a skin: nearer to its superstar
    void RevealContent(bool onGrid);

    void OnClickPoster(Ref<PosterTileScript> tile);
    static void OnClickBeltRune(const Ptr<RewardEntry>& entry);

    // ---- Template
    Ref<Image> GachaRarityHolder; // while it is closed
    // For summaries
    Ref<SceneObject> raritySection, sharedSection, guaranteedTag, skinTileScript;
    Ref<ZQXText> rarityText, nameText, gainedText;
    Ref<ProgressBar> shardProgressBar;
    Ref<SceneObject> classTierTemplate;
    Ref<Transform> classTierParent;
    Ref<ClassTierInfoController> classTierInfoController; // made for the first superstar

private:
    void ShowSummary();
    void ShowShards();
    void ShowClassTier();
};
