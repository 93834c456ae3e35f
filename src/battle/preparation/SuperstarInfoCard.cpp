#include "battle/preparation/SuperstarInfoCard.h"

#include "battle/hud/BattleSuperstarInfoPopupController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(SuperstarInfoCard)
{
    TEMPLATE("Prefabs/Info/Card");
    FIELDS(tile, superstarName, talent, health, moves, ownMark, opponentMark)
    BUTTONS(OnClick)
}

void SuperstarInfoCard::Populate(const Ptr<WrestlerItem>& superstar, bool isOpponent)
{
    tile->TileMode = isOpponent ? WrestlerTileMode::PreMatchSelectOpponent : WrestlerTileMode::PreMatchSelect;
    tile->Populate(superstar);
    superstarName->SetText(ZQXLocalization::Get(superstar->Form->Name()));
    talent->SetText(ZQXLocalization::GetFormattedNumber(superstar->Talent()));
    health->SetText(ZQXLocalization::GetFormattedNumber(SuperstarFigures(superstar, isOpponent).ReadHealth().now));
    for (size_t i = 0; i < moves.size(); ++i) moves[i].Show(i < superstar->AbilitySet.size() ? superstar->AbilitySet[i] : nullptr);
    Switch(ownMark, !isOpponent);
    Switch(opponentMark, isOpponent);
}
