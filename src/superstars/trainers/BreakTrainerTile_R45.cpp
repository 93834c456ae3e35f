#include "superstars/trainers/BreakTrainerTile_R45.h"

#include "core/OptionalFields.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(BreakTrainerTile_R45)
{
    FIELDS(nameValue, mTile)
    OPTIONAL_FIELDS(nickNameValue, selectedObj, disableObj, breakBadge)
    BUTTONS(OnSelectTrainee)
}

void BreakTrainerTile_R45::PopulateTrainee(const Ptr<WrestlerItem>& superstar, SelectCallback select)
{
    wrestler = superstar;
    selectCallback = std::move(select);
    GetObject().SetActive(bool(superstar));
    for (const Ref<SceneObject>& part : {selectedObj, disableObj, breakBadge}) Switch(part, false);
    if (!superstar) return;
    Write(nameValue, superstar->Form->Name());
    Write(nickNameValue, superstar->Form->Title());
    mTile->TileMode = WrestlerTileMode::TrainerSelect;
    mTile->Populate(superstar);
    mTile->SetActiveShardProgress(false);
    mTile->SetButtonInteractability(false); // the whole row is tapped
}

void BreakTrainerTile_R45::UpdateSelectStatus(const Ref<BreakTrainerTile_R45>& selected, bool selectToRemove)
{
    const bool isSelected = selected.get() == this;
    Switch(selectedObj, isSelected);
    Switch(breakBadge, selected && isSelected == selectToRemove);
    Switch(disableObj, selected && !isSelected && selectToRemove);
}

void BreakTrainerTile_R45::OnSelectTrainee() { selectCallback(this); }
