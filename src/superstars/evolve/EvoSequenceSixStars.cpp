// From six stars on a superstar has one star with a number.
#include "app/assets/ZQXLODManager.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutGroup.h"
#include "superstars/evolve/EvolveTokenFlyController_R56.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/evolve/EvoSequenceTokenTileScript.h"
#include "superstars/evolve/StarBurstingController_R56.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/MusicDucking.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/tiles/RarityStarTileScript.h"

// The sixth star: its tokens fly off as cards, and five stars become one.
Routine EvoSequenceController::EvoEnhance6StarsSequence_R56()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    const List<Ref<InventoryTileScript>> tiles = TokenTiles();
    m_lock = std::make_unique<InputLock::Hold>();
    mIsWaittingBurnPoster = mSkipAnimation = false;
    starBursting = nullptr;
    mFlyingCount = 0;
    MusicDucking::Lower(2);
    PrepareSlots(tiles.Count());
    if (!ZQXLODManager::IsLowEndDevice()) StartRoutine(FadeColorLockerRoom(true));
    if (stage) stage->StartRoutine(stage->WrestlerRotationReset(0));
    co_await Seconds(0.25);

    DarkenScene();
    const Ref<SceneObject> flyingStars = starsFlyTemplate ? Instantiate(starsFlyTemplate, &starsFlyRoot->GetObject()) : nullptr;
    if (flyingStars) listObjectEvo5sTo6s.Add(flyingStars);
    List<Ref<EvolveTokenFlyController_R56>> cards;
    for (const Ref<InventoryTileScript>& tile : tiles) {
        const Ref<SceneObject> object = Instantiate(evoTokenTemplate, &SlotParent->GetObject());
        const Ref<EvolveTokenFlyController_R56> card = object->GetComponent<EvolveTokenFlyController_R56>();
        if (!card) continue;
        card->Setup(tile);
        cards.Add(card);
        mFlyingCount++;
    }
    SlotParent->GetTransform().SetLocalPosition({10, -360, 0});
    SlotParent->SetSpacing({-25, 0});
    co_await Seconds(1);

    for (int k = 0; k < cards.Count(); k++) {
        if (cards[size_t(k)]) cards[size_t(k)]->Fly(k < cards.Count() / 2);
        co_await Seconds(0.1);
    }
    co_await WaitWhile([](const EvoSequenceController& self) { return self.mFlyingCount > 0; });

    if (flyingStars) {
        flyingStars->GetTransform().SetLocalPosition({0, -135, 0});
        if (const Ref<Animator> animator = flyingStars->GetComponentBelow<Animator>()) animator->SetTrigger("StartFly");
    }
    PlayEvoMusic();
    TriggerSSAnim();
    mIsWaittingBurnPoster = true;
    co_await Seconds(TimeTillPeakEvoAnim);
    mIsWaittingBurnPoster = false;
    ShowStamp(/*atOnce*/ false);
    co_await LetGoOfScene();
}

void EvoSequenceController::MakeBadge(bool fuses)
{
    cacheStarRootPos = RarityStarRoot->GetLocalPosition();
    RarityStarRoot->SetLocalPosition({0, 405, 0});
    const Ref<SceneObject> badge = Instantiate(starsBurstTemplate, &RarityStarRoot->GetObject());
    starBursting = badge->GetComponent<StarBurstingController_R56>();
    if (!starBursting) return;
    starBursting->Setup(mPrevWrestler, mNewWrestler, fuses, fuses, !fuses);
    starBursting->ChangeStarRoot({0, -340, 0}, {0.5f, 0.5f, 1});
    if (fuses) starBursting->PlayFusingAnim();
}
