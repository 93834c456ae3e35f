#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "gacha/opening/CardPackage.h"

class AudioClip;
class Sprite;
class UITweenController;

// A place for one star beside the package.
class StarBoxItem : public Component {
    COMPONENT(StarBoxItem, Component)
public:
    void Dress(const Ptr<Sprite>& star, const Ref<SceneObject>& effect);
    void PlayStarEffect();
    void Reset();

    Ref<UITweenController> ShowStarTween;
    Ref<SceneObject> ActivatedStar;

private:
    Ref<SceneObject> m_effect; // template
};

// Lights a star for each that the taps have won, while a superstar is in the package. As it bursts they fly onto the card, and
// burst there.
class StarBoxViewController : public Singleton<StarBoxViewController>, public ICardPackageObserver {
    COMPONENT(StarBoxViewController, Singleton<StarBoxViewController>)
public:
    void Reset();

    void DidLoadCardPackageData(CardPackController& package) override;
    void DidChangeTheAmountOfActivedStars(CardPackController& package) override;
    void WillRevealCardPackage(CardPackController& package) override;
    void RevealCardPackage(CardPackController& package) override;
    void DidRevealCardPackageImmediately(CardPackController& package) override;

    void OnCreated() override;
    void OnEnabled() override { Reset(); }

    List<Ref<StarBoxItem>> starBoxItems;

    // ---- Template
    Ref<SceneObject> SlotContainer;
    Ref<StarBoxItem> SlotTemplate;
    Ref<CardPackage_StarItem> CardStarTemplate; // its first child has the picture
    Ptr<AudioClip> ImpactSound;
    List<Ptr<Sprite>> Stars;            // bronze, silver, gold, empty
    List<Ref<SceneObject>> StarEffects; // bronze, silver, gold

private:
    Routine MoveStars(Ref<CardPackController> package);
    Routine BurstStars(Ref<CardPackController> package);
    void SpawnStarItemsOnCardPackage(const Ref<StarBoxItem>& from, const Ref<SceneObject>& destination);
    bool HasPlacesFor(int stars) const { return stars >= 1 && stars <= starBoxItems.Count(); }

    int m_tier = -1;
    List<Ref<CardPackage_StarItem>> cardPackageStarList;
    RoutineHandle m_burst;
};
