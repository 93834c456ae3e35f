#include "pvp/FightCardSelectTile.h"
#include "engine/core/NotBuilt.h"
#include "pvp/FightCard.h"

DESCRIBE(FightCardSelectTile) {}

void FightCardSelectTile::Populate(const Ptr<FightCard>& card)
{
    NOT_BUILT();
    currentFightCard = card;
}
void FightCardSelectTile::OnClick() { NOT_BUILT(); }
