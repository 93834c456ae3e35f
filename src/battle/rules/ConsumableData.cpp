/*
 * Finds a consumable's move and judges whether using it would change anything. The routine of the
 * move's script is looked up in kRoutines, which gives a Demand: what must be there, of which
 * colour and modifier. JudgeLineup holds that against the equipped moves, JudgeBattle against the
 * meters, health, pin and board of the running battle. Each returns the first reason that fails,
 * or USEFUL. Consumables pass the line-up before the battle is looked at; a superstar's own move
 * is judged by the battle alone.
 */
#include "battle/rules/ConsumableData.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/Ability_generated.h"
#include "engine/core/Format.h"
#include "items/CurrencyData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"

FLAT_TABLE(0, ConsumableAbilityDataManager, "db_ConsumableAbility.bin", AbilityFlatBuffer, ID)
FLAT_TABLE(0, BossModGemAbilityDataManager, "db_BossModGemAbility.bin", AbilityFlatBuffer, ID)
TABLE(ConsumableDataManager, "db_Consumables.json", TableFormat::NewJson)
TABLE(BossModGemsDataManager, "db_BossModGems.json", TableFormat::NewJson)

Ptr<TriggerScriptData> ConsumableAbilityData::FindTriggerScript(std::string_view id) const
{
    // Both kinds of move share this class, so the flag alone decides which table of scripts is
    // searched.
    return isOfBossGem ? BossModGemAbilityTSDataManager::Instance().GetData(id)
                       : ConsumableTriggerScriptDataManager::Instance().GetData(id);
}

void BossModGemAbilityDataManager::PostLoad()
{
    // Without the mark these moves would look for their scripts among those of the ordinary
    // consumables.
    for (const Ptr<ConsumableAbilityData>& row : GetDatabase()) row->isOfBossGem = true;
}

COLUMNS(ConsumableData)
{
    COLUMN("ID", ID)
    COLUMN("CurrencyID", CurrencyID)
    COLUMN("AbilityID", AbilityID)
}

Ptr<ConsumableData> ConsumableDataManager::GetFromCurrencyId(std::string_view currencyID) const
{
    // An empty id finds nothing; otherwise it would match a row that has no currency.
    return Find([&](const ConsumableData& row) { return !currencyID.empty() && row.CurrencyID == currencyID; });
}

Ptr<CurrencyData> ConsumableData::ConsumableCurrency() const { return CurrencyDataManager::Instance().GetData(CurrencyID); }

Ptr<ConsumableAbilityData> ConsumableData::ConsumableAbility() const
{
    // The same AbilityID is looked up in another table once OverrideConsumableAbility has been
    // called.
    if (m_isOfBossGem) return BossModGemAbilityDataManager::Instance().GetData(AbilityID);
    return ConsumableAbilityDataManager::Instance().GetData(AbilityID);
}

std::string ConsumableData::Description() const { return AbilityItem(ConsumableAbility(), false, true).GetParsedDescription(); }

// ---- Whether it would do anything

namespace {

using Reason = ConsumableData::UsefulReason;
using enum ConsumableData::UsefulReason;

// What a routine works on. Those that are not listed always do something.
enum Need {
    // Each need is a bit of its own, so that a routine can have several: kPinned | kColorOnBoard
    // is 64 + 16 = 80.
    kMeterToFill = 1,   // of an own move of its colour
    kLevelToChange = 2, // of such a move, by the routine's first value
    kMoveWithModifier = 4,
    // The needs from here on are checked only by JudgeBattle, so the line-up alone never fails
    // them.
    kMeterToDrain = 8, // of the opponent's move of its colour
    kColorOnBoard = 16,
    kModifierOnBoard = 32,
    kPinned = 64,
    kWounds = 128,
    kGemsToSteal = 256,
};
struct RoutineNeeds {
    std::string_view routine;
    int needs;
};
constexpr RoutineNeeds kRoutines[] = {
    {"Heal", kWounds},
    {"ChooseGemsToSteal", kGemsToSteal},
    {"FillAbility", kMeterToFill},
    {"ChangeAbilityLevel", kLevelToChange},
    {"ImproveGemModifier", kMoveWithModifier},
    {"DepleteAbility", kMeterToDrain},
    {"DestroyNumColorGems", kColorOnBoard},
    {"SwapRandomGemsByColor", kColorOnBoard},
    {"ModifyRandomGemsByColor", kColorOnBoard},
    {"ModifyAllGemsOfColor", kColorOnBoard},
    {"ChooseGemsByColorAndDestroy", kColorOnBoard},
    {"ChooseGemsByColorAndModify", kColorOnBoard},
    {"ChooseGemsByColorAndSwapColor", kColorOnBoard},
    {"DestroyModifiedGems", kModifierOnBoard},
    {"ChooseModifiedGemAndDestroy", kModifierOnBoard},
    {"SwapModifiedGemColor", kModifierOnBoard},
    {"ModifyRandomGemsByModifier", kModifierOnBoard},
    {"ModifyAllGemsByModifier", kModifierOnBoard},
    {"KickoutAndSwapRandomGems", kPinned},
    {"KickoutAndSwapRandomGemsByColor", kPinned | kColorOnBoard},
};

// A script names what it works on before what that becomes.
template <class Kind>
Kind FirstNamed(const TriggerScriptData& script, Kind otherwise)
{
    // Values are tried in order and the first that holds this Kind wins, so when a script names
    // two colours, the one it becomes is passed over.
    for (int number = 1; number <= TriggerScriptData::kValues; ++number)
        if (const Kind* named = std::get_if<Kind>(&script.TriggerVal(number).MinVal())) return *named;
    return otherwise;
}

// With its defaults it needs nothing, and both judges answer USEFUL.
struct Demand {
    int needs = 0;
    GemType color = GemType::None;
    GemModifier modifier = GemModifier::None;
    int amount = 0;
};
Demand DemandOf(AbilityData& move)
{
    const Ptr<TriggerScriptData> script = move.triggerScriptData();
    if (!script) return {};
    // A script that names no colour works on the move's own. The amount is the first value
    // whatever the routine is, but only kLevelToChange reads it.
    for (const RoutineNeeds& row : kRoutines)
        if (row.routine == script->TriggerScript())
            return {row.needs, FirstNamed(*script, move.CType()), FirstNamed(*script, GemModifier::None), script->TriggerVal(1).Min()};
    return {};
}
Demand DemandOf(const ConsumableData& consumable)
{
    const Ptr<ConsumableAbilityData> move = consumable.ConsumableAbility();
    return move ? DemandOf(*move) : Demand();
}

Reason JudgeLineup(const Demand& demand, const List<Ptr<WrestlerItem>>& lineup)
{
    // Gathered over the whole line-up before anything is decided: one fitting move of one wrestler
    // is enough.
    bool hasColor = false, canFall = false, canRise = false, hasModifier = false;
    for (const Ptr<WrestlerItem>& wrestler : lineup) {
        if (!wrestler) continue;
        hasModifier |= wrestler->HasAbilityGemModifierEquipped(demand.modifier);
        for (GemType color : kColors) {
            // Fresh for each colour, since the call below reports through them whether a move can
            // go down or up a level.
            bool isAboveFirst = false, isBelowLast = false;
            if (!Overlap(color, demand.color) || !wrestler->HasAbilityColorEquipped(color, isAboveFirst, isBelowLast)) continue;
            hasColor = true;
            canFall |= isAboveFirst;
            canRise |= isBelowLast;
        }
    }
    if ((demand.needs & (kMeterToFill | kLevelToChange)) && !hasColor) return NOT_USEFUL_NO_ABILITIES_OF_TYPE_EQUIPPED;
    // The sign of the amount gives the direction: -1 needs a move above its first level, 1 needs
    // one below its last, and 0 passes both tests.
    if ((demand.needs & kLevelToChange) && demand.amount < 0 && !canFall) return NOT_USEFUL_ABILITY_AT_MIN_LEVEL;
    if ((demand.needs & kLevelToChange) && demand.amount > 0 && !canRise) return NOT_USEFUL_ABILITY_AT_MAX_LEVEL;
    if ((demand.needs & kMoveWithModifier) && !hasModifier) return NOT_USEFUL_NO_ABILITIES_GENERATE_MODIFIER_TYPE;
    return USEFUL;
}

template <class Test>
bool AnyMove(PlayerType side, GemType color, Test matches)
{
    // With nobody in the ring no move matches, so a need for one is not met.
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    return combatant && combatant->AbilitySet.Any([&](const Ptr<AbilityState>& move) {
        return move->Item && move->Item->Form && Overlap(move->Item->Form->CType(), color) && matches(*move);
    });
}

template <class Test>
bool AnyGem(Test matches)
{
    const Ref<PZGameBoardUI_R50>& board = PZGameBoardUI_R50::Instance();
    // Without a board, or with empty cells only, no gem matches.
    return board &&
           board->gridCells.Any([&](const Ref<PZGameGridCellUI_R50>& cell) { return cell && cell->block && matches(*cell->block); });
}

Reason JudgeBattle(const Demand& demand, const PlayerState& user)
{
    // A meter at 5 of 5 has no room; at 4 of 5 it has.
    auto hasRoom = [](const AbilityState& move) { return move.CostFilled < move.GetMaxFillAmount(); };
    auto hasCharge = [](const AbilityState& move) { return move.CostFilled > 0; };
    auto hasColor = [&](const PZGameBlockUI_R50& gem) { return Overlap(gem.gemType, demand.color); };
    auto hasModifier = [&](const PZGameBlockUI_R50& gem) {
        // A gem without a modifier must not count, even when the script names no modifier.
        return gem.gemModifier != GemModifier::None && IsMatchedGemModCondition(gem.gemModifier, demand.modifier);
    };
    // The order decides which reason players read: a kickout that also needs a colour reports the
    // missing pin first.
    if ((demand.needs & kPinned) && !user.pinned) return NOT_USEFUL_NOT_PINNED;
    if ((demand.needs & kWounds) && user.HP() >= user.MaxHP) return NOT_USEFUL_FULL_HEALTH;
    if ((demand.needs & kMeterToFill) && !AnyMove(PlayerType::User, demand.color, hasRoom)) return NOT_USEFUL_ABILITY_ALREADY_FULL;
    if ((demand.needs & kMeterToDrain) && !AnyMove(PlayerType::Opponent, demand.color, hasCharge)) return NOT_USEFUL_NO_POINTS_TO_DRAIN;
    // His traps stay hidden.
    const auto isForeign = [](const PZGameBlockUI_R50& gem) {
        return gem.ownerPlayerIndex == 1 && gem.gemModifier != GemModifier::None && gem.gemModifier != GemModifier::Trap;
    };
    // If the only gems to steal are traps, the answer is the same as for none at all, so it
    // doesn't give them away.
    if ((demand.needs & kGemsToSteal) && !AnyGem(isForeign)) return NOT_USEFUL_NO_MODIFERS_OF_TYPE_ON_BOARD;
    if ((demand.needs & kColorOnBoard) && !AnyGem(hasColor)) return NOT_USEFUL_NO_GEMS_OF_TYPE_ON_BOARD;
    if ((demand.needs & kModifierOnBoard) && !AnyGem(hasModifier)) return NOT_USEFUL_NO_MODIFERS_OF_TYPE_ON_BOARD;
    return USEFUL;
}

} // namespace

bool ConsumableData::IsUsefulUniversal(const GameStateData& state, UsefulReason& reason) const
{
    reason = JudgeLineup(DemandOf(*this), state.PlayerWrestlers);
    return reason == USEFUL;
}

bool ConsumableData::IsUseful(const GameStateData& state, UsefulReason& reason) const
{
    if (!IsUsefulUniversal(state, reason)) return false;
    // Outside a battle the verdict on the line-up stands.
    if (const Ptr<PlayerState> user = LKGame_R50::InRing(PlayerType::User)) {
        const Demand demand = DemandOf(*this);
        reason = JudgeLineup(demand, {user->Wrestler}); // a partner in the corner doesn't help now
        // The battle is judged only if the wrestler in the ring passes by himself; otherwise the
        // reason found for him is kept.
        if (reason == USEFUL) reason = JudgeBattle(demand, *user);
    }
    return reason == USEFUL;
}

bool ConsumableData::IsUseful() const
{
    UsefulReason reason;
    return IsUseful(PlayerInfoScript::State(), reason);
}

ConsumableData::UsefulReason ConsumableData::JudgeMove(AbilityData& move)
{
    const Ptr<PlayerState> user = LKGame_R50::InRing(PlayerType::User);
    Demand demand = DemandOf(move);
    // Clears that one bit and keeps the others: 80 becomes 16, so the colour is still looked for.
    demand.needs &= ~kPinned; // it cannot be used before
    // Without a battle there is nothing to hold against the move.
    return user ? JudgeBattle(demand, *user) : USEFUL;
}

// A null wrestler is skipped, which leaves an empty line-up: it fails a need for equipped moves
// and passes the rest.
bool ConsumableData::IsUsefulFor(const Ptr<WrestlerItem>& wrestler) const { return JudgeLineup(DemandOf(*this), {wrestler}) == USEFUL; }

std::string ConsumableData::GetUselessTitleLocStr() const
{
    const Ptr<CurrencyData> currency = ConsumableCurrency();
    return ZQXLocalization::Fill("!!BATTLEWARNING_USELESS_CONSUMABLE_TITLE", currency ? currency->CurrencyName() : ID);
}

std::string ConsumableData::GetUsefulReasonLocString(UsefulReason reason)
{
    // The text key is made from the enumerator's name, so renaming one means renaming its key:
    // NOT_USEFUL_NOT_PINNED reads "!!CONSUMABLE_NOT_USEFUL_NOT_PINNED".
    return reason == USEFUL || !IsDefined(reason) ? std::string() : ZQXLocalization::Get("!!CONSUMABLE_" + NameOf(reason));
}
