#include "battle/board/PZGameBoardUI_R50.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "battle/board/GemPoolManager_R50.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameCameraUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/rules/AlternateGemWeightData.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemMatchLogic_R50.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/ZQXRandom.h"
#include "engine/core/Format.h"
#include "engine/core/Reset.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tutorial/TutorialController.h"
#include "ui/SetCanvasBounds.h"
#include "ui/tweens/UITweener.h"

static const OnReload s_reset([] { PZGameBoardUI_R50::isDroppingBlocks = false; });

DESCRIBE(PZGameBoardUI_R50)
{
    SCENE("BattleScene_R50");
    FIELDS(gridCellSpacing)
    FIELDS(gemTemplate, sfxBrawlReady, snowfallBurstSound)
    OPTIONAL_FIELDS(gridWidth, gridHeight, gridCellScale, hiddenRowCount, topRow, debugShowOppTrap)
}

void PZGameBoardUI_R50::OnCreated()
{
    Singleton::OnCreated();
    if (!gemTemplate) return; // a board without gems still answers questions
    gemTemplate = ZQXTemplateManager::FixPrefab(&gemTemplate->GetObject())->GetComponent<PZGameBlockUI_R50>();
    ZQXResourceManager::ApplyFastUIShaderToChildren(gemTemplate->GetObject());
}

// ---- Cells

PZGameBoardUI_R50::Cell PZGameBoardUI_R50::GetGridCell(int column, int row) const
{
    const bool isInside = column >= 0 && row >= 0 && column < gridWidth && row < gridHeight;
    const size_t index = size_t(GetGridCellIndex(column, row));
    return isInside && index < gridCells.size() ? gridCells[index] : nullptr;
}

float PZGameBoardUI_R50::GetBlockX(int column) const
{
    return (float(column) + 0.5f - float(gridWidth) / 2) * gridCellSpacing.x * GetTransform().GetWorldScale().x;
}

float PZGameBoardUI_R50::GetBlockY(int row) const
{
    return (float(gridHeight) / 2 - 0.5f - float(row)) * gridCellSpacing.y * GetTransform().GetWorldScale().y;
}

Vector2 PZGameBoardUI_R50::CellCenter(int column, int row) const
{
    const Vector3 middle = GetTransform().GetPosition();
    return {middle.x + GetBlockX(column), middle.y + GetBlockY(row)};
}

float PZGameBoardUI_R50::GetScreenHeightInWorldUnits() const
{
    constexpr float kWithoutCanvas = 10;
    const Ref<Canvas> canvas = GetComponentAbove<Canvas>(Inactive::Include);
    if (!canvas) return kWithoutCanvas;
    const RectTransform& screen = canvas->GetRootCanvas()->GetObject().GetRectTransform();
    return screen.GetSize().y * screen.GetWorldScale().y;
}

bool PZGameBoardUI_R50::IsGridCellEmpty(int row, int column) const
{
    const Cell cell = GetGridCell(column, row);
    return cell && cell->GetObject().IsActive() && !cell->block;
}

std::string PZGameBoardUI_R50::GetGridCellID(const Cell& cell)
{
    return cell ? Format("GridCell_{0:00}_{1:00}", cell->gridColumn, cell->gridRow) : std::string();
}

// ---- Making it

void PZGameBoardUI_R50::Setup()
{
    for (const Gem& gem : std::exchange(blocks, {}))
        if (gem) DestroySoon(&gem->GetObject());
    for (const Cell& cell : std::exchange(gridCells, {}))
        if (cell) DestroySoon(&cell->GetObject());

    constexpr int kLeast = 3, kMost = 20;
    gridWidth = std::clamp(gridWidth, kLeast, kMost);
    gridHeight = std::clamp(gridHeight, kLeast, kMost);
    constexpr float kBehindTheLast = 0.0001f;
    for (int index = 0; index < gridWidth * gridHeight; ++index)
        gridCells.Add(CreateGridCell(index / gridWidth, index % gridWidth, -kBehindTheLast * float(index)));
    forcePinGemType = forceBreakPinGemType = GemType::None;
    forcedGemType = {};

    if (!SetCanvasBounds::isIPhoneX()) return;
    if (const Ref<SetCanvasBounds> bounds = GetComponentAbove<SetCanvasBounds>()) bounds->Setup();
}

PZGameBoardUI_R50::Cell PZGameBoardUI_R50::CreateGridCell(int row, int column, float z)
{
    SceneObject& object = SceneObject::MakeUI("", &GetObject());
    PZGameGridCellUI_R50& cell = object.AddComponent<PZGameGridCellUI_R50>();
    cell.board = this;
    cell.gridColumn = column;
    cell.gridRow = row;
    object.SetName(GetGridCellID(&cell));
    object.SetLayer(GetObject().GetLayer());
    object.GetRectTransform().SetSize(gridCellSpacing);
    object.GetTransform().SetLocalScale(Vector3(1, 1, 1) * gridCellScale);
    const Vector2 place = CellCenter(column, row);
    object.GetTransform().SetPosition({place.x, place.y, z});
    const bool isShown = hiddenRowCount < 1 || (row >= topRow && row < topRow + gridHeight - hiddenRowCount);
    object.SetActive(isShown);
    return &cell;
}

PZGameBoardUI_R50::Gem PZGameBoardUI_R50::SpawnBlock(const NewGem& wanted)
{
    const Cell cell = GetGridCell(wanted.column, wanted.row);
    GemDataManager& table = GemDataManager::Instance();
    Ptr<GemData> row;
    if (!wanted.gemID.empty()) row = table.GetData(wanted.gemID);
    else if (wanted.color) row = table.GetDataByGemType(*wanted.color);
    if (!cell || !row || !gemTemplate) return nullptr;

    const SceneObject& source = gemTemplate->GetObject();
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    Gem gem = puzzle && puzzle->gemPoolManager ? puzzle->gemPoolManager->Spawn() : nullptr;
    if (gem) {
        gem->GetObject().SetParent(&cell->GetObject(), Keep::Local);
        gem->GetTransform().SetLocalScale(source.GetTransform().GetLocalScale());
        gem->GetTransform().SetLocalPosition(source.GetTransform().GetLocalPosition());
        gem->SaveScale();
    } else {
        gem = EngineExtensions::InstantiateAsChild(Ref<SceneObject>(&cell->GetObject()), gemTemplate);
    }
    SetupBlock(*gem, cell, *row, wanted);
    gem->GetObject().SetName(source.GetName());
    return gem;
}

void PZGameBoardUI_R50::SetupBlock(PZGameBlockUI_R50& gem, const Cell& cell, const GemData& row, const NewGem& wanted)
{
    EngineExtensions::ChangeLayer(gem.GetObject(), GetObject().GetLayer());
    gem.gemType = row.BlockColor;
    gem.SetCounter(1);
    gem.SetOwnerPlayerIndex(0);
    gem.SetupBlockSprites();
    if (row.BlockColor == GemType::Rainbow && wanted.isFreeze) gem.FreezeGem();

    const Ptr<PlayerState> playing = LKGame_R50::Playing();
    if (playing && ZQXRandom::GetValue(0.0f, 100.0f) <= row.MultipliedChance) {
        constexpr int kTurnsForOneMore = 5;
        const int times = 2 + ZQXRandom::GetValue(0, playing->TurnCount / kTurnsForOneMore);
        gem.SetGemModifier({.modifier = GemModifier::Multiplier, .param1 = times, .owner = 0});
    }
    gem.SetColorOverride(wanted.color);
    if (wanted.color == GemType::Rainbow && wanted.isFreeze) gem.FreezeGem();

    gem.GetTransform().SetPosition({wanted.x, wanted.y, cell->GetTransform().GetPosition().z});
    gem.MoveToGridCell(cell, wanted.shouldSkipAnim);
    const Vector2 place = CellCenter(wanted.column, wanted.row);
    gem.FallTo(place.x, place.y, wanted.shouldSkipAnim);
    blocks.Add(&gem);
}

// How often a colour comes in this battle.
static int WeightOf(GemData& row)
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (!battle || !battle->hasAlterGemWeightMode || !battle->CurrentMatchAlternateGemRateData) return row.NormalWeight();
    row.SetAlternatedWeight(battle->CurrentMatchAlternateGemRateData->GetAlternatedWeightByGemType(row.BlockColor));
    return row.AlternatedWeight();
}

Ptr<GemData> PZGameBoardUI_R50::ChooseRandomGemData(const List<GemType>& except, bool colorOnly, bool easyPin, bool ignoreWeights)
{
    struct Candidate {
        Ptr<GemData> row;
        int weight;
    };
    List<Candidate> candidates;
    int sum = 0;
    constexpr int kEnoughForAMatch = 3;
    for (const Ptr<GemData>& row : GemDataManager::Instance().GetDatabase()) {
        const GemType color = row->BlockColor;
        if (colorOnly && !LKGame_R50::IsColoredGem(color)) continue;
        if (easyPin && HasInstance() && Instance()->GetBlockCount(color, BlockColorMatchType::MatchAll) < kEnoughForAMatch) continue;
        if (except.Contains(color) || (color == GemType::Loot && !TutorialController::IsFTUEComplete())) continue;
        const int weight = WeightOf(*row);
        if (weight < 1) continue;
        candidates.Add({row, ignoreWeights ? 1 : weight});
        sum += candidates.back().weight;
    }
    int place = ZQXRandom::GetRandomIndex(sum);
    for (const Candidate& candidate : candidates) {
        if (place < candidate.weight) return candidate.row;
        place -= candidate.weight;
    }
    return nullptr;
}

void PZGameBoardUI_R50::AddBlock(const Gem& gem) { blocks.Add(gem); }

void PZGameBoardUI_R50::RemoveBlock(const PZGameBlockUI_R50& gem)
{
    blocks.RemoveIf([&](const Gem& other) { return other.get() == &gem; });
}

void PZGameBoardUI_R50::SetupBlockSprites()
{
    for (const Gem& gem : blocks)
        if (gem) gem->SetupBlockSprites();
}

void PZGameBoardUI_R50::ResetModGemSprite()
{
    for (const Cell& cell : gridCells) {
        const GemModifier modifier = cell && cell->block ? cell->block->gemModifier : GemModifier::None;
        if (modifier == GemModifier::Multiplier || modifier == GemModifier::Strike || modifier == GemModifier::Block)
            cell->block->SetupSprite(false);
    }
}

// ---- Questions

static bool BelongsTo(const PZGameBlockUI_R50& gem, int ownerIndex)
{
    return ownerIndex < 0 || gem.ownerPlayerIndex == -1 || gem.ownerPlayerIndex == ownerIndex;
}

static bool HasColors(const PZGameBlockUI_R50& gem, GemType type, BlockColorMatchType rule = BlockColorMatchType::MatchAll)
{
    return PZGameBlockUI_R50::DoBlockColorsMatch(gem.gemType, type, rule);
}

int PZGameBoardUI_R50::GetBlockCount(GemType type, BlockColorMatchType rule, bool useMultipliers, int ownerIndex) const
{
    int count = 0;
    for (const Gem& gem : blocks)
        if (gem && HasColors(*gem, type, rule) && BelongsTo(*gem, ownerIndex)) count += useMultipliers ? gem->GetMultiplier() : 1;
    return count;
}

int PZGameBoardUI_R50::GetBlocksCountByGemType(GemType type) const
{
    return int(std::ranges::count_if(blocks, [=](const Gem& gem) { return gem && gem->gemType == type; }));
}

PZGameBoardUI_R50::Gem PZGameBoardUI_R50::FindBlock(GemType type) const
{
    return blocks.Find([=](const Gem& gem) { return gem && HasColors(*gem, type); });
}

static bool IsCalled(const PZGameBoardUI_R50::Gem& gem, std::string_view name)
{
    return gem && PZGameUI_R50::WildcardMatch(gem->GetObject().GetName(), name);
}

int PZGameBoardUI_R50::GetBlockCount(std::string_view name) const
{
    return int(std::ranges::count_if(blocks, [=](const Gem& gem) { return IsCalled(gem, name); }));
}

PZGameBoardUI_R50::Gem PZGameBoardUI_R50::FindBlock(std::string_view name) const
{
    return blocks.Find([=](const Gem& gem) { return IsCalled(gem, name); });
}

List<PZGameBoardUI_R50::Gem> PZGameBoardUI_R50::GetModifiedGems(GemModifier modifier, int ownerIndex) const
{
    return EngineExtensions::FindAll(blocks, [=](const Gem& gem) {
        return gem && !gem->isBeingDestroyed && IsMatchedGemModCondition(gem->gemModifier, modifier) && BelongsTo(*gem, ownerIndex);
    });
}

List<GemType> PZGameBoardUI_R50::GetSubmissionGemTypes() const
{
    List<GemType> types;
    for (const Gem& gem : blocks)
        if (gem && gem->gemModifier == GemModifier::Submission && !types.Contains(gem->gemType)) types.Add(gem->gemType);
    return types;
}

bool PZGameBoardUI_R50::HasGemModifierOnBoard(GemModifier modifier, int playerIndex) const
{
    return gridCells.Any(
        [=](const Cell& cell) { return cell && cell->block && cell->block->GetGemModifierForOwner(playerIndex) == modifier; });
}

bool PZGameBoardUI_R50::HasGemColorOnBoard(GemType type) const
{
    return gridCells.Any([=](const Cell& cell) { return cell && cell->block && cell->block->gemType == type; });
}

std::string PZGameBoardUI_R50::GetGemBoardStrings() const
{
    std::string text;
    for (int row = 0; row < gridHeight; ++row) {
        for (int column = 0; column < gridWidth; ++column) {
            const Cell cell = GetGridCell(column, row);
            if (!cell || !cell->block) text += "null ";
            else if (cell->block->gemModifier == GemModifier::None) text += NameOf(cell->block->gemType) + " ";
            else text += NameOf(cell->block->gemType) + "(" + NameOf(cell->block->gemModifier) + ") ";
        }
        text += "\n";
    }
    return text;
}

float PZGameBoardUI_R50::GetPlayerTurnColorScale(int playerIndex) const
{
    return (playerIndex < 0 ? currentPlayerIndex : playerIndex) == 0 ? 1 : 0.75f;
}

// ---- Moving gems

void PZGameBoardUI_R50::SwapBlocks(const Cell& a, const Cell& b, bool instant) { ExchangeGems(a, b, instant ? kAtOnce : kSwapSpeed); }

void PZGameBoardUI_R50::ExchangeGems(const Cell& a, const Cell& b, float speed)
{
    if (!a || !b || a == b) return;
    std::swap(a->block, b->block);
    for (const Cell& cell : {a, b})
        if (cell->block) MoveBlockTo(cell->block, cell, speed);
}

void PZGameBoardUI_R50::SwapBlocks(int column1, int row1, int column2, int row2)
{
    const Cell a = GetGridCell(column1, row1), b = GetGridCell(column2, row2);
    if (!a || !b) return;
    std::swap(a->block, b->block);
    for (const Cell& cell : {a, b})
        if (cell->block) cell->block->gridCell = cell;
}

void PZGameBoardUI_R50::SwapGridCells(const List<Ptr<GemMatchLogic_R50>>& matches, int column1, int row1, int column2, int row2) const
{
    const Cell a = GetGridCell(column1, row1), b = GetGridCell(column2, row2);
    for (const Ptr<GemMatchLogic_R50>& match : matches)
        for (Cell& cell : match->matches) cell = cell == a ? b : cell == b ? a : cell;
}

void PZGameBoardUI_R50::SetupGemMatch(const List<Ptr<GemMatchLogic_R50>>& matches, int column1, int row1, int column2, int row2) const
{
    for (const Ptr<GemMatchLogic_R50>& match : matches) match->swappedGridCells = {GetGridCell(column1, row1), GetGridCell(column2, row2)};
}

void PZGameBoardUI_R50::MoveBlockTo(const Gem& gem, const Cell& cell, float speed)
{
    if (!gem || !cell) return;
    cell->block = gem;
    gem->gridCell = cell;
    gem->SitIn(cell->GetObject());
    const Vector3 place = cell->GetTransform().GetPosition();
    gem->MoveTo(place.x, place.y, speed);
    if (speed >= 0) movingBlocks.Add(gem);
}

void PZGameBoardUI_R50::MovingAnimation(const Gem& gem)
{
    const Ref<UITweener> grows = gem && gem->blockImage ? gem->blockImage->GetComponent<UITweener>() : nullptr;
    if (!grows) return;
    grows->ResetToBeginning();
    grows->PlayForward();
}

bool PZGameBoardUI_R50::IsDoneMovingBlocks()
{
    movingBlocks.RemoveIf([](const Gem& gem) { return !gem || !gem->IsMoving(); });
    return movingBlocks.empty();
}

// ---- Turns

void PZGameBoardUI_R50::OnBeginTurn()
{
    for (const Cell& cell : gridCells)
        if (cell) cell->OnBeginTurn();
    ResetHintDelay();
}

void PZGameBoardUI_R50::OnEndTurn(bool matched) { forcePinGemType = GemType::None; }
