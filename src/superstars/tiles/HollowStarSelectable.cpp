#include "superstars/tiles/HollowStarSelectable.h"

#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/Enums.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(HollowStarSelectable)
{
    FIELDS(mStarGlowImg, mStarIconImg, mTweenSelected, filledUpTween)
    OPTIONAL_FIELDS(mChangeStarAudio)
    BUTTONS(OnClick)
    OPERATIONS(ChangeStarImage)
}

void HollowStarSelectable::Populate(WrestlerTier starTier, int starIndex, int selected)
{
    index = starIndex;
    tier = starTier;
    Switch(mStarGlowImg, selected == index + 1);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (!sprites) return;
    mStarIconImg->SetSprite(index < selected - 1 ? sprites->GetRarityStarSprite(tier) : sprites->GetBlankRarityStarSprite(tier));
}

void HollowStarSelectable::OnStarSelected(int selected)
{
    if (selected == index + 1) return PlayTween(mTweenSelected);
    if (index >= selected && mTweenSelected && mTweenSelected->AnyTweenPlaying()) mTweenSelected->StopAndReset();
    Switch(mStarGlowImg, index < selected);
}

void HollowStarSelectable::DeActiveGlow() { Switch(mStarGlowImg, false); }

void HollowStarSelectable::ChangeStarImage()
{
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance())
        mStarIconImg->SetSprite(sprites->GetRarityStarSprite(tier));
    PlaySound(mChangeStarAudio);
}
