#include "superstars/moves/MoveTileScript.h"

#include "battle/rules/AbilityState.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/NotBuilt.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "ui/TemplateParts.h"

DESCRIBE(MoveTileScript)
{
    FIELDS(MoveName)
    BUTTONS(OnClickTile)
}

void MoveTileScript::Populate(const Ptr<AbilityItem>& move, int slot)
{
    NOT_BUILT();
    AItem = move;
    Slot = slot;
    if (move->Form) LoadCardSprites(*move->Form);
}

void MoveTileScript::Populate(const Ptr<AbilityData>& row, int slot)
{
    NOT_BUILT();
    AData = row;
    Slot = slot;
    LoadCardSprites(*row);
}

void MoveTileScript::Populate(const Ptr<AbilityState>& battleMove, int slot)
{
    NOT_BUILT();
    Ability = battleMove;
    Slot = slot;
}

void MoveTileScript::Clear(int slot)
{
    NOT_BUILT();
    Slot = slot;
}

void MoveTileScript::LoadCardSprites(const AbilityData& row)
{
    NOT_BUILT();
    Write(MoveName, row.Name());
}

void MoveTileScript::RefreshOverlay() { NOT_BUILT(); }
void MoveTileScript::ShowLevel(bool, int) { NOT_BUILT(); }
void MoveTileScript::ShowLevelMax(bool) { NOT_BUILT(); }
void MoveTileScript::ShowUpgradeReady(bool) { NOT_BUILT(); }
void MoveTileScript::SetLockedGroup(bool) { NOT_BUILT(); }
void MoveTileScript::SetLockedText(const std::string&) { NOT_BUILT(); }
void MoveTileScript::SetSelectedStatus(bool) { NOT_BUILT(); }
void MoveTileScript::EquipCard(int) { NOT_BUILT(); }
void MoveTileScript::UnequipCard(int) { NOT_BUILT(); }
void MoveTileScript::StartLevelupVfx(int, int) { NOT_BUILT(); }

Ptr<PosterData> MoveTileScript::FindPosterToSkillUpThisCard(const AbilityItem&)
{
    NOT_BUILT();
    return nullptr;
}

List<Ptr<PosterData>> MoveTileScript::FindLowPostersToSwap(const PosterData&)
{
    NOT_BUILT();
    return {};
}

void MoveTileScript::OnClickTile() { OnClickRefresh(this); }
void MoveTileScript::OnPointerEnter(PointerEvent&) { OnPointerEnterCallback(this); }
void MoveTileScript::OnPointerExit(PointerEvent&) { OnPointerExitCallback(this); }
