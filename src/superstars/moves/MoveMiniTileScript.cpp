#include "superstars/moves/MoveMiniTileScript.h"

#include "engine/core/NotBuilt.h"
#include "superstars/model/AbilityItem.h"

DESCRIBE(MoveMiniTileScript) { BUTTONS(OnClick) }

void MoveMiniTileScript::Populate(const Ptr<AbilityItem>& move)
{
    NOT_BUILT();
    mAbility = move;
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

void MoveMiniTileScript::SetLockedStatus(bool) { NOT_BUILT(); }
void MoveMiniTileScript::PlayUpgradeTween() { NOT_BUILT(); }
void MoveMiniTileScript::PlayUnlockTween() { NOT_BUILT(); }
void MoveMiniTileScript::RefreshOverlay() { NOT_BUILT(); }
