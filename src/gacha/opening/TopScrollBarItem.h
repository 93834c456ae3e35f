#pragma once
#include "engine/core/Routine.h"
#include "gacha/opening/CardPackage.h"

class BeltItemDisplayController_R39;
class Image;
class RewardEntry;
class RuneTileScript_R39;
class Text;

// One reward on the band.
class TopScrollBarItem : public Component, public ICardPackageObserver {
    COMPONENT(TopScrollBarItem, Component)
public:
    void Populate(const Ptr<RewardEntry>& entry);
    void LoadPicture(int attempts = 3);
    void ShowCard();
    void DidChangeTheAmountOfActivedStars(CardPackController& package) override; // it may be knocked out

    bool doneLoadingTexture = false; // or given up

    // ---- Template
    Ref<Image> BackgroundImage;
    Ref<SceneObject> DestroyEffect, SuperStarAvatar, StarsContainer;
    List<Ref<SceneObject>> RarityStars;
    Ref<SceneObject> shardFrame, shardBanner, baseContainer, beltRuneContainer;
    Ref<Text> shardAmountText;
    Ref<RuneTileScript_R39> runeTemplate;
    Ref<BeltItemDisplayController_R39> beltTemplate;

private:
    Routine LoadAgain(int attempts);
    Routine Leave();

    Ptr<RewardEntry> mRewardItemData;
    Ref<RuneTileScript_R39> runeTile;
    Ref<BeltItemDisplayController_R39> beltTile;
};
