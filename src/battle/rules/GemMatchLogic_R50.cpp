/*
 * Counts the energy that a match gives to moves of one colour, for the side that plays. Each
 * cell's gem must have the colour and be free to charge; it then adds its multiplier and perhaps a
 * point from badges. That point is drawn at random, so a second call on the same match may give
 * another sum.
 */
#include "battle/rules/GemMatchLogic_R50.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Random.h"
#include "superstars/model/BadgeItem.h"

// A silenced gem charges no move, and an injured one breaks no hold.
static bool Charges(const PZGameBlockUI_R50& gem, const PlayerState& combatant)
{
    // In a hold, only gems that share the pinned colour count.
    if (combatant.inSubmission && !Overlap(gem.gemType, combatant.pinnedGemType)) return false;
    const bool isHeld = combatant.pinned || combatant.inSubmission;
    return gem.GetGemModifier() != (isHeld ? GemModifier::Injured : GemModifier::Silenced);
}

// In percent.
static float EnergyChance(const PlayerState& combatant, GemType color)
{
    float chance = 0;
    for (const Ptr<BadgeItem>& badge : combatant.BadgeSet)
        if (badge) chance += badge->GetGemBonus(BadgeItem::ScriptType::Energy, color);
    return chance;
}

int GemMatchLogic_R50::CalcAbilityFillAmount(GemType color, int gemIndex) const
{
    const Ptr<PlayerState> combatant = LKGame_R50::Playing();
    if (!combatant) return 0;
    const float chance = EnergyChance(*combatant, color);
    int fill = 0;
    for (int i = 0; i < matches.Count(); ++i) {
        const Cell& cell = matches[size_t(i)];
        if ((gemIndex >= 0 && i != gemIndex) || !cell || !cell->block) continue;
        const PZGameBlockUI_R50& gem = *cell->block;
        if (!Overlap(gem.gemType, color) || !Charges(gem, *combatant)) continue;
        fill += gem.GetMultiplier();
        // Drawn once for each gem: at 25 percent the numbers 0 to 24 win, and a gem with
        // multiplier 3 then gives 4. Above 100 percent it is still one point.
        if (chance > 0 && float(Random::Below(100)) < chance) fill++;
    }
    return fill;
}
