#include "battle/RulesFixture.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/rules/GemModifierData.h"
#include "engine/scene/SceneObject.h"
#include "superstars/model/Trainer.h"

BattleRules::BattleRules()
{
    LoadSampleTables();
    SceneObject::Make("player").AddComponent<PlayerInfoScript>();
    boosts = SceneObject::Make("boosts").AddComponent<BoostController>();
    hero = Own("SS_1013G");
    foe = New<WrestlerItem>("SS_1143G", 0);
    foe->CurrentHP = foe->HP();
}

BattleRules::~BattleRules() = default;

void BattleRules::Rows(std::string_view manager, const std::string& rows, const std::string& schema)
{
    m_rows.emplace_back(manager, rows, schema);
}

Ptr<WrestlerItem> BattleRules::Own(std::string_view id)
{
    const auto wrestler = New<WrestlerItem>(id, 0);
    wrestler->SetWrestlerLevel(10, 0);
    wrestler->IsPlayerOwned = true;
    wrestler->CurrentHP = wrestler->HP();
    PlayerInfoScript::Resources().Wrestlers.Add(wrestler);
    return wrestler;
}

void BattleRules::Train(WrestlerItem& wrestler, const std::string& rows)
{
    Rows("TrainerDataManager", rows, "Trainer");
    wrestler.Trainers = {New<Trainer>("SS_1021B", 0, false, true)};
}

std::string BattleRules::PreviewIDs(PlayerType side) const
{
    std::string ids;
    const std::optional<BuffList> buffs = boosts->GetPreviewBuffs(side, (side == PlayerType::User ? hero : foe)->Form->GroupID());
    for (const Ptr<BuffData>& buff : buffs.value()) ids += (ids.empty() ? "" : " ") + buff->BuffID;
    return ids;
}

void BattleRules::BeginBattle(const Ptr<BossItem>& boss)
{
    PlayerInfoScript::State().PlayerWrestlers = {hero};
    battle = SceneObject::Make("battle").AddComponent<LKGame_R50>();
    user = PlayerState::Create(PlayerType::User, 0, true);
    opponent = PlayerState::Create(PlayerType::Opponent, 1, true);
    user->Init(PlayerType::User, hero, boss);
    opponent->Init(PlayerType::Opponent, foe, boss);
    battle->Players = {user, opponent};
    battle->currentPlayer = user;
    boosts->UpdateFightBoosts();
}

Ref<PZGameGridCellUI_R50> BattleRules::AddGem(GemType color, GemModifier modifier)
{
    if (!PZGameBoardUI_R50::Instance()) SceneObject::Make("board").AddComponent<PZGameBoardUI_R50>();
    const Ref<PZGameGridCellUI_R50> cell = SceneObject::Make("cell").AddComponent<PZGameGridCellUI_R50>();
    cell->block = SceneObject::Make("gem").AddComponent<PZGameBlockUI_R50>();
    cell->block->gemType = color;
    cell->block->gemModifier = modifier;
    cell->block->gemModifierData = GemModifierDataManager::Instance().GetData(NameOf(modifier));
    PZGameBoardUI_R50::Instance()->gridCells.Add(cell);
    return cell;
}
