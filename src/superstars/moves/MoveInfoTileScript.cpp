#include "superstars/moves/MoveInfoTileScript.h"

#include "engine/core/NotBuilt.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/moves/MoveTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(MoveInfoTileScript)
{
    TEMPLATE("Prefabs/frontEnd_tile_move", "Prefabs/frontEnd_move_cell_preview");
    FIELDS(EquipOverride, MoveDesc)
    BUTTONS(OnButtonClick)
}

void MoveInfoTileScript::Populate(const Ptr<MoveTileCell>& newCell, bool)
{
    NOT_BUILT();
    SetCell(newCell);
    Write(MoveDesc, cell->ability->GetParsedDescription(true));
}

Ptr<AbilityItem> MoveInfoTileScript::GetAbility() const { return cell ? cell->ability : nullptr; }
void MoveInfoTileScript::SetCell(const Ptr<MoveTileCell>& newCell) { cell = newCell; }
void MoveInfoTileScript::RefreshTorvoQuestBadgesUI() { NOT_BUILT(); }

void MoveInfoTileScript::OnButtonClick()
{
    if (cell) cell->OnClick();
}

DESCRIBE(MoveInfoSectionScript)
{
    TEMPLATE("Prefabs/frontEnd_tile_move_section");
    FIELDS(sectionName)
}

void MoveInfoSectionScript::Populate(const MoveTileSection& section) { Write(sectionName, section.sectionName); }
