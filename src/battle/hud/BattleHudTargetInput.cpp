#include "battle/hud/BattleHudControllerUI_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/AbilityHelp_R50.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/hud/HudParts.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/GemNames.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/ZQXLocalization.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"

using Hud = BattleHudControllerUI_R50;

static const StepPresenters s_steps({{Steps::ShowAbilityUserInput, &Hud::ShowAbilityUserInput}});

// ---- What a mode takes and how it is chosen

enum class Shape { Gem, Row, Column, Area };
struct TargetMode {
    bool (*accepts)(const Hud& hud, const PZGameBlockUI_R50& gem) = nullptr; // none: every cell
    Shape shape = Shape::Gem;
    bool isFreezePrevent = false;
    bool waitsOnlyForHuman = false; // after a gem that it refuses
};

// Of the move that is being resolved.
static Ptr<PlayerState> AbilityOwner()
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game) return nullptr;
    if (game->currentAbilityOwner) return game->currentAbilityOwner;
    return game->currentAbilityState ? LKGame_R50::InRing(game->currentAbilityState->Owner) : game->currentPlayer;
}

static bool AcceptsColor(const Hud& hud, const PZGameBlockUI_R50& gem)
{
    return PZGameBlockUI_R50::DoBlockColorsMatch(gem.gemType, hud.gemType, PZGameBlockUI_R50::BlockColorMatchType::MatchAll);
}
static bool AcceptsModifier(const Hud& hud, const PZGameBlockUI_R50& gem)
{
    return IsMatchedGemModCondition(gem.gemModifier, hud.gemModifier);
}
static bool AcceptsOtherColors(const Hud& hud, const PZGameBlockUI_R50& gem) { return gem.gemType != hud.gemType; }
static bool AcceptsForSubmission(const Hud& hud, const PZGameBlockUI_R50& gem)
{
    return gem.GetGemModifier() != hud.gemModifier && (hud.gemType == GemType::None || hud.gemType == gem.gemType);
}
static bool AcceptsToSteal(const Hud&, const PZGameBlockUI_R50& gem)
{
    const Ptr<PlayerState> owner = AbilityOwner();
    return owner && gem.HasOwnership() && gem.ownerPlayerIndex != int(owner->Type) && !gem.isBeingDestroyed &&
           gem.gemModifier != GemModifier::Trap; // which nobody sees before he steps into it
}

static const TargetMode& ModeOf(AbilityUserInputType type)
{
    static constexpr TargetMode kModes[] = {
        {}, // None
        {}, // ChooseGems, and so on
        {AcceptsColor},
        {AcceptsModifier},
        {nullptr, Shape::Row, true},
        {nullptr, Shape::Column, true},
        {nullptr, Shape::Area, true},
        {AcceptsOtherColors},
        {AcceptsForSubmission, Shape::Gem, true, true},
        {AcceptsToSteal, Shape::Gem, false, true},
    };
    return kModes[size_t(type)];
}

static Hud::SelectCallback Picker(Hud& hud, AbilityUserInputType type);
static void OnPicked(Hud& hud, AbilityUserInputType type, const Hud::Cell& cell)
{
    const TargetMode& mode = ModeOf(type);
    if (cell && mode.accepts && (!cell->block || !mode.accepts(hud, *cell->block))) {
        const Ptr<PlayerState> owner = AbilityOwner();
        if (!mode.waitsOnlyForHuman || (owner && LKGame_R50::IsHuman(owner->Type))) hud.SelectGridCell(Picker(hud, type), nullptr);
        return;
    }
    hud.GridCellSelected(cell, Picker(hud, type), Bind(&hud, &Hud::AbilityInput_ConfirmCallback), mode.shape == Shape::Row,
        mode.shape == Shape::Column, mode.shape == Shape::Area, hud.areaXSize, hud.areaYSize, mode.isFreezePrevent);
}
static Hud::SelectCallback Picker(Hud& hud, AbilityUserInputType type)
{
    return Bind(&hud, [type](Hud& self, const Hud::Cell& cell) { OnPicked(self, type, cell); });
}

static void Choose(Hud& hud, AbilityUserInputType mode, const std::string& title, const std::string& message, int count)
{
    const Shape shape = ModeOf(mode).shape;
    hud.ShowAbilityHelp(title, message, count, Bind(&hud, &Hud::AbilityInput_ConfirmCallback), shape == Shape::Column, shape == Shape::Row,
        shape == Shape::Area);
    hud.SelectGridCell(Picker(hud, mode), nullptr); // the first tap counts whatever the state was
}

// ---- The server asks

static std::string DescribeHold(int count, const AbilityData& move)
{
    return ZQXLocalization::Fill(
        "!!BATTLE_CHOOSE_HOLD", count, "<color=" + GetColorHexString(move.CType()) + ">" + move.GetColorName() + "</color>");
}

void Hud::ShowAbilityUserInput(const std::string& data, Completion<> done)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (game && game->isAutoPlay) {
        game->isAutoPlay = false;
        game->cachedPauseAutoPlay = true; // the next intent switches it on again
    }
    const StepFields fields(data);
    using Type = AbilityUserInputType;
    const auto mode = AbilityUserInputType(fields.Int(0));
    const Ref<AbilityPopupController> popup = AbilityPopupController::Instance(); // it would lie over the board
    if (popup && popup->GetObject().IsActive()) popup->Hide();
    if (game && fields.Count() == 6 && mode >= Type::ChooseGems && mode <= Type::ChooseGemsToSteal) {
        const Ptr<AbilityItem> move = game->currentAbilityState ? game->currentAbilityState->Item : nullptr;
        std::string title, message;
        if (move && move->Form) {
            const Ptr<PlayerState> owner = AbilityOwner();
            const PlayerType side = owner ? owner->Type : PlayerType::User;
            const auto buffs = BoostController::Instance() ? BoostController::Instance()->GetCurrentBuffsInBattle(side) : std::nullopt;
            title = move->Form->Name();
            const BuffList* counted = buffs ? &*buffs : nullptr;
            if (owner && owner->Wrestler) message = ZQXLocalization::Get(move->GetParsedInstructions15(counted, *owner->Wrestler));
            if (owner && owner->Wrestler && (message.empty() || message == title)) // it has no instructions of its own
                message = mode == Type::ChooseGemSubmission
                              ? DescribeHold(fields.Int(1), *move->Form)
                              : move->GetParsedPreviewDescriptionR15(counted, *owner->Wrestler, true, int(side));
        }
        const int count = abilityInputMaxCount = fields.Int(1);
        const GemType color = GemType(fields.Int(2));
        const GemModifier modifier = GemModifier(fields.Int(3));
        listClickGridCells.clear();
        if (const Ref<AbilityHelp_R50> help = abilityHelp()) help->ClearSelectedGridCells();
        switch (mode) {
        case Type::None: break;
        case Type::ChooseGems: ChooseGems(title, message, count); break;
        case Type::ChooseGemsByColor: ChooseGemsByColor(title, message, count, color); break;
        case Type::ChooseGemsByMod: ChooseGemsByMod(title, message, count, modifier); break;
        case Type::ChooseRows: ChooseRows(title, message, count); break;
        case Type::ChooseColumns: ChooseColumns(title, message, count); break;
        case Type::ChooseAreas: ChooseAreas(title, message, count, fields.Int(4), fields.Int(5)); break;
        case Type::ChooseGemExcludeColor: ChooseGemsExcludeColor(title, message, count, color); break;
        case Type::ChooseGemSubmission: ChooseGemSubmission(title, message, count, color, modifier); break;
        case Type::ChooseGemsToSteal: ChooseGemsToSteal(title, message, count); break;
        }
    }
    done();
}

void Hud::ChooseGems(const std::string& title, const std::string& message, int count)
{
    Choose(*this, AbilityUserInputType::ChooseGems, title, message, count);
}
void Hud::ChooseGemsByColor(const std::string& title, const std::string& message, int count, GemType color)
{
    gemType = color;
    Choose(*this, AbilityUserInputType::ChooseGemsByColor, title, message, count);
}
void Hud::ChooseGemsByMod(const std::string& title, const std::string& message, int count, GemModifier modifier)
{
    gemModifier = modifier;
    Choose(*this, AbilityUserInputType::ChooseGemsByMod, title, message, count);
}
void Hud::ChooseRows(const std::string& title, const std::string& message, int count)
{
    Choose(*this, AbilityUserInputType::ChooseRows, title, message, count);
}
void Hud::ChooseColumns(const std::string& title, const std::string& message, int count)
{
    Choose(*this, AbilityUserInputType::ChooseColumns, title, message, count);
}
void Hud::ChooseAreas(const std::string& title, const std::string& message, int count, int xSize, int ySize)
{
    areaXSize = xSize;
    areaYSize = ySize;
    Choose(*this, AbilityUserInputType::ChooseAreas, title, message, count);
}
void Hud::ChooseGemsExcludeColor(const std::string& title, const std::string& message, int count, GemType color)
{
    gemType = color;
    Choose(*this, AbilityUserInputType::ChooseGemExcludeColor, title, message, count);
}
void Hud::ChooseGemSubmission(const std::string& title, const std::string& message, int count, GemType color, GemModifier modifier)
{
    gemType = color;
    gemModifier = modifier;
    Choose(*this, AbilityUserInputType::ChooseGemSubmission, title, message, count);
}
void Hud::ChooseGemsToSteal(const std::string& title, const std::string& message, int count)
{
    Choose(*this, AbilityUserInputType::ChooseGemsToSteal, title, message, count);
}

void Hud::SelectGridCell(SelectCallback selected, Callback<> update)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (!game || !puzzle) return;
    const bool isOpponents = game->currentPlayer && game->currentPlayer->Type == PlayerType::Opponent;
    game->SetGameState(isOpponents ? GameState::P2AbilityUserInput : GameState::P1AbilityUserInput);
    puzzle->SelectGridCell(std::move(selected), std::move(update));
}

// ---- A tap

void Hud::GridCellSelected(const Cell& cell, SelectCallback selected, Callback<> confirmed, bool row, bool col, bool area, int xSize,
    int ySize, bool isFreezePrevent)
{
    const Ref<AbilityHelp_R50> help = abilityHelp();
    if (cell && cell->block && help) {
        auto inLine = [&](const Cell& other) { return row ? other->gridRow == cell->gridRow : other->gridColumn == cell->gridColumn; };
        if (help->IsGridCellSelected(cell)) {
            if (area) {
                listClickGridCells.clear();
                help->ClearSelectedGridCells();
            } else if (row || col) {
                listClickGridCells.RemoveIf(inLine);
                row ? help->RemoveSelectedRow(cell) : help->RemoveSelectedColumn(cell);
            } else {
                listClickGridCells.Remove(cell);
                help->RemoveSelectedGridCell(cell, true);
            }
        } else if (listClickGridCells.Count() < abilityInputMaxCount) {
            if (!row && !col && !area && isFreezePrevent && cell->block->isFreezeGem) {
                cell->block->Shake();
            } else {
                listClickGridCells.Add(cell);
                if (area) help->AddSelectedArea(cell, xSize, ySize, isFreezePrevent);
                else if (row) help->AddSelectedRow(cell, isFreezePrevent);
                else if (col) help->AddSelectedColumn(cell, isFreezePrevent);
                else help->AddSelectedGridCell(cell, true, -1, false);
            }
        }
    }
    const Ptr<PlayerState> playing = LKGame_R50::Playing();
    if (playing && LKGame_R50::IsHuman(playing->Type)) {
        SelectGridCell(std::move(selected), nullptr); // the board gives each callback one tap
    } else if (!cell) {
        confirmed();
        if (help) help->ClearSelectedGridCells();
    }
}

// ---- The answer

void Hud::AbilityInput_ConfirmCallback()
{
    std::string places;
    for (const Cell& cell : listClickGridCells)
        if (cell) places += (places.empty() ? "" : ",") + std::to_string(cell->gridColumn) + "," + std::to_string(cell->gridRow);
    SendEventMessage(UserActions::AbilityUserInputConfirm, places);
    HideAbilityHelp(false);
}

Ref<AbilityHelp_R50> Hud::abilityHelp() { return AbilityHelp_R50::Instance(); }

void Hud::ShowAbilityHelp(const std::string& title, const std::string& message, int selectCount, Callback<> confirmed, bool selectColumns,
    bool selectRows, bool selectArea)
{
    const Ref<AbilityHelp_R50> help = abilityHelp();
    if (!help || !LKGame_R50::Instance() || LKGame_R50::Instance()->isMatchOver) return;
    abilityHelpShown = true;
    help->Show(title, message, selectCount, std::move(confirmed), selectColumns, selectRows, selectArea);
    if (BattleMessagesController::HasInstance()) BattleMessagesController::Instance()->HideBannerPowerMove();
}

void Hud::CallOffChoice()
{
    if (abilityHelpShown) HideAbilityHelp(true);
    HideGemInfo();
}

void Hud::HideAbilityHelp(bool isBossMode)
{
    const Ref<AbilityHelp_R50> help = abilityHelp();
    if (!help) return;
    abilityHelpShown = false;
    if (isBossMode) EndTargetInput();
    help->Hide();
}
