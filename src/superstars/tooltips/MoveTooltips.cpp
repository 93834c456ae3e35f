/*
 * Fills two tooltips about a superstar's moves from the values a ScreenInfo carries. The larger
 * one goes through its slots, makes a tile for each move and writes cost, level and description
 * beside it. Its descriptions come from the given superstar and effects, or during a battle from
 * the combatant in the ring and the buffs at work there. The side is passed to the battle's popup
 * before any description is built, as the texts count with it. The smaller tooltip just lists the
 * innate moves as tiles.
 */
#include "superstars/tooltips/MoveTooltips.h"

#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEPointMethodData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveTileScript.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/trainers/TrainerMoveTileController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"

DESCRIBE(RosterSuperstarDetailsMovesDamageTooltip)
{
    FIELDS(helpMoveTileParents, helpMoveTilePrefab, helpMoveDescriptions, helpMoveLevel, helpMoveCost, CritMoveValue, CritDmgMoveValue,
        GemIcon)
}
DESCRIBE(RosterSuperstarDetailsMovesTooltip) { FIELDS(moveTileGroup, moveTilePrefab) }

void RosterSuperstarDetailsMovesDamageTooltip::Populate(Ptr<ScreenInfo> info)
{
    Open({3}, info->TryGet<bool>("tooltipdown"));
    const auto wrestler = info->TryGet<Ptr<WrestlerItem>>("MoveDamage");
    const PlayerType side = info->TryGet<bool>("Isopp") ? PlayerType::Opponent : PlayerType::User;
    const auto effects = info->TryGet<BuffList>("EffectMove");
    const auto critical = info->TryGet<List<int>>("CritMove");
    // Both values are needed, chance first and damage second: 15 and 50 are written as +15 and +50
    // with the percent sign. With fewer than two the texts stay as they are.
    if (critical.size() > 1) {
        Write(CritMoveValue, "+" + NumberText(critical[0]) + PercentSign());
        Write(CritDmgMoveValue, "+" + NumberText(critical[1]) + PercentSign());
    }
    // The texts of moves count with the side that the battle's popup shows.
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->AbilityPopupShowingPlayer = side;

    // The tile parents decide the number of slots. GemIcon and the lists for cost, level and
    // description are read at the same index, so each needs at least as many entries.
    for (size_t slot = 0; slot < helpMoveTileParents.size(); slot++) {
        // No superstar, or one with fewer moves than there are slots, gives null here, and the
        // slot is hidden.
        const Ptr<AbilityItem> move = wrestler && slot < wrestler->AbilitySet.size() ? wrestler->AbilitySet[slot] : nullptr;
        SceneObject& place = helpMoveTileParents[slot]->GetObject();
        Switch(place.GetParent(), bool(move)); // with all that is said of it
        if (!move) continue;
        // Removes the tile of an earlier opening; otherwise the tiles would pile up in the same
        // place.
        Empty(helpMoveTileParents[slot]);
        const Ref<MoveTileScript> tile = Instantiate(helpMoveTilePrefab, &place)->GetComponent<MoveTileScript>();
        // The card type and the superstar are set before Populate, so that they are in place when
        // the tile fills itself.
        tile->CardType = MoveCardType::DisplayOnly;
        tile->Wrestler = wrestler;
        tile->Populate(move);
        GemIcon[slot]->SetSprite(SharedSpritesHolder::Instance()->GetGemSprite(move->Form->CType()));
        Write(helpMoveCost[slot], Grouped(MoveTileScript::CostFor(*wrestler, *move)));
        Write(helpMoveLevel[slot], NumberText(move->AbilityLevel()));
        Write(helpMoveDescriptions[slot], Describe(slot, wrestler, side, effects));
    }
}

// In a battle its own moves count, with all that works on them there; one that is missing is not described.
std::string RosterSuperstarDetailsMovesDamageTooltip::Describe(
    size_t slot, const Ptr<WrestlerItem>& wrestler, PlayerType side, const BuffList& effects) const
{
    Ptr<AbilityItem> move = wrestler->AbilitySet[slot];
    Ptr<WrestlerItem> owner = wrestler;
    // A copy, because the battle may replace the list and the description call below takes its
    // address.
    BuffList buffs = effects;
    if (LKGame_R50::HasInstance()) {
        const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
        // The same slot is looked up in the combatant's own set, which may be shorter than the
        // superstar's.
        const Ptr<AbilityState> battleMove = combatant && slot < combatant->AbilitySet.size() ? combatant->AbilitySet[slot] : nullptr;
        // The description is counted for whoever owns the battle move, which is asked of the move
        // itself and not taken from side. The buffs still come from side.
        const Ptr<PlayerState> user = battleMove ? LKGame_R50::InRing(battleMove->Owner) : nullptr;
        // A missing combatant, move, owner or item ends in an empty text, rather than one counted
        // with values from outside the battle.
        if (!user || !battleMove->Item) return {};
        move = battleMove->Item;
        owner = user->Wrestler;
        buffs = BoostController::Instance()->GetCurrentBuffsInBattle(side).value_or(BuffList());
    }
    // The name stands in its own colour, and the closing tag comes before the description so that
    // this keeps the normal one.
    return RBEPointMethodData::ColorHexTag(move->Form->GetNameColor()) + move->Form->Name() + "</color> " +
           move->GetParsedPreviewDescriptionR15(&buffs, *owner, true, int(side));
}

void RosterSuperstarDetailsMovesTooltip::Populate(Ptr<ScreenInfo> info)
{
    // Clearing comes before the check for a superstar, so without one the tooltip is empty and not
    // left with old tiles.
    Empty(moveTileGroup);
    const auto wrestler = info->TryGet<Ptr<WrestlerItem>>("wrestler");
    if (!wrestler) return;
    // Gaps in InnateCards are skipped, so the tiles follow each other without holes.
    for (const Ptr<AbilityItem>& move : wrestler->InnateCards)
        if (move) Instantiate(moveTilePrefab, &moveTileGroup->GetObject())->GetComponent<TrainerMoveTileController>()->Populate(move);
}
