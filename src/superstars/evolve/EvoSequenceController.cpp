#include "superstars/evolve/EvoSequenceController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/evolve/EvoSequenceLoader.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(EvoSequenceController) { FIELD(HideStartBannerTween).Optional(); }

Ref<EvoSequenceController> EvoSequenceController::Instance()
{
    const Ref<EvoSequenceLoader> loader = EvoSequenceLoader::Instance();
    return loader ? loader->Controller() : nullptr;
}

bool EvoSequenceController::IsActive()
{
    const Ref<EvoSequenceLoader> loader = EvoSequenceLoader::Instance();
    return loader && loader->templateObject && loader->Controller()->mEvoSequenceActive;
}

void EvoSequenceController::OnFirstFrame() {}
void EvoSequenceController::ForceStart() { NOT_BUILT(); }
void EvoSequenceController::ShowLevelUpBanner(EvoSequenceMode) { NOT_BUILT(); }

void EvoSequenceController::HideLevelUpBanner(Callback<> done)
{
    NOT_BUILT();
    done();
}

// The hub waits for a celebration that ends.
void EvoSequenceController::StartEvoEnhanceSequence(const Ptr<WrestlerItem>&, const Ptr<WrestlerItem>&, EvoSequenceMode)
{
    NOT_BUILT();
    mCurrentEvoMode = EvoSequenceMode::None;
    mEvoSequenceActive = false;
}

void EvoSequenceController::OnSkipAnimation() { NOT_BUILT(); }
void EvoSequenceController::OnClickAdvance() { NOT_BUILT(); }

Ptr<Sprite> EvoSequenceController::PosterSprite() const
{
    NOT_BUILT();
    return nullptr;
}
