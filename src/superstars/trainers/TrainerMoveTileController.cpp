#include "superstars/trainers/TrainerMoveTileController.h"

#include "engine/core/NotBuilt.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/moves/MoveMiniTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(TrainerMoveTileController) { FIELDS(tileScript, description) }

AbilityPreviewState TrainerMoveTileController::Populate(
    const Ptr<AbilityItem>& move, const BuffList*, const BuffList*, const Ref<RosterSuperstarTrainersController>&, bool)
{
    NOT_BUILT();
    abilityMove = move;
    Write(description, move->GetParsedDescription());
    return AbilityPreviewState::NO_CHANGE;
}

void TrainerMoveTileController::UpdateDescription(const BuffList*, const BuffList*) { NOT_BUILT(); }
