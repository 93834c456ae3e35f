#include "superstars/moves/MoveMiniTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(MoveMiniTileScript)
{
    FIELDS(mImage, mAbilityIcon)
    OPTIONAL_FIELDS(UpgradeTween, UnlockTween, Highlight, Equip, LockedGroup, mMoveImage)
    BUTTONS(OnClick)
}

void MoveMiniTileScript::Populate(const Ptr<AbilityItem>& move)
{
    mAbility = move;
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (!move || !move->Form || !sprites) return;
    const AbilityData& row = *move->Form;
    const int color = int(row.CType()) - 1;
    if (mImage && color >= 0 && color < std::min(sprites->CardFrames.Count(), 6)) mImage->SetSprite(sprites->CardFrames[size_t(color)]);
    if (const std::string icon = row.MoveCardIconTexture(); mAbilityIcon && !icon.empty())
        if (const Ptr<Sprite> sprite = ZQXResourceManager::LoadResource<Sprite>(icon)) mAbilityIcon->SetSprite(sprite);
    if (mMoveImage) mMoveImage->SetSprite(sprites->GetMoveCardFameSprite(row.CType()));
}

void MoveMiniTileScript::OnClick()
{
    SetSelectStatus(true);
    OnClickRefresh(this);
}

void MoveMiniTileScript::SetSelectStatus(bool selected)
{
    mSelected = selected;
    RefreshOverlay();
}

void MoveMiniTileScript::SetEquipStatus(bool equipped)
{
    mEquip = equipped;
    RefreshOverlay();
}

void MoveMiniTileScript::RefreshOverlay()
{
    Switch(Equip, mEquip);
    Switch(Highlight, mSelected);
}

void MoveMiniTileScript::SetLockedStatus(bool locked) { Switch(LockedGroup, locked); }

void MoveMiniTileScript::PlayUpgradeTween()
{
    GetObject().SetActive(true);
    PlayTween(UpgradeTween);
}

void MoveMiniTileScript::PlayUnlockTween()
{
    GetObject().SetActive(true);
    PlayTween(UnlockTween);
}
