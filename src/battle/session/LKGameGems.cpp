#include "battle/board/BattleMessageController_R33.h"
#include "battle/board/LootGemCounter_R50.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/results/RewardManager.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemMatchLogic_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// ---- Which gems fall

bool LKGame_R50::UpdateDropRate(bool initial)
{
    GemDataManager& gems = GemDataManager::Instance();
    for (const GemType type : All<GemType>()) gems.ClearWeightBonus(type);
    if (!BoostController::HasInstance()) return false;
    BoostController& boosts = *BoostController::Instance();
    float total = 0;
    for (const GemType type : All<GemType>()) {
        const Ptr<GemData> row = type == GemType::Rainbow ? nullptr : gems.GetDataByGemType(type);
        if (!row) continue;
        const float normal = float(row->NormalWeight());
        float bonus = 0;
        for (const Ptr<PlayerState>& combatant : Players) {
            if (!combatant->Wrestler) continue;
            const float boosted = initial ? boosts.ApplyInitialDropRate(*combatant->Wrestler, normal, type)
                                          : boosts.ApplyCapDropRate(combatant->Type, normal, type, *combatant->Wrestler);
            bonus += boosted - normal;
        }
        gems.AddWeightBonusPercentage(type, bonus);
        total += bonus;
    }
    return total > 0;
}

// ---- Gems that count

// Whoever fills the last loot box is cheered.
static void CountLoot(int& count, int more)
{
    const int before = std::exchange(count, count + more), all = RewardManager::GetListOfRequiredGemCount().back();
    if (const auto& counter = LootGemCounter_R50::Instance()) counter->OnLootGemCountUpdate(count);
    if (before < all && count >= all && BattleMessagesController::HasInstance())
        BattleMessagesController::Instance()->PlayTextFX(int(MessageType_R33::Dominated), 0, /*isCascade=*/false, -1, nullptr);
}

static bool HasLoot(const GemMatchLogic_R50& match)
{
    return match.matches.Any(
        [](const Ref<PZGameGridCellUI_R50>& cell) { return cell && cell->block && cell->block->gemType == GemType::Loot; });
}

void LKGame_R50::OnDestroyBlock(const PZGameBlockUI_R50& gem, const GemMatchLogic_R50* match, int matchIndex)
{
    if (Teams.Count() < 2) return;
    const int playing = currentPlayer ? currentPlayer->GetPlayerIndex() : 0;
    const int count = gem.GetMultiplier();
    Teams[size_t(playing)].gemCount += count;
    m_matchedGems += count;

    const bool isWildLoot = gem.gemType == GemType::Rainbow && match && matchIndex < match->origMatchCount && HasLoot(*match);
    if (gem.gemType != GemType::Loot && !isWildLoot) return;
    const bool isHeld = currentPlayer && (currentPlayer->pinned || currentPlayer->inSubmission);
    if (isShowLootAnim || (!isHeld && playing == 0)) CountLoot(Teams[0].lootGemCount, count);
    else if (!isHeld) Teams[size_t(playing)].lootGemCount += count;
}

void LKGame_R50::AddUserLootGemCount(const PZGameBlockUI_R50& gem)
{
    if (gem.gemType != GemType::Loot || Teams.empty()) return;
    CountLoot(Teams[0].lootGemCount, gem.GetMultiplier());
}

// ---- Signs over the board

// A light along the whole row or column of a cell.
void LKGame_R50::SpawnMatchDirectionFX(MatchDirection direction, int column, int row, GemType gemType)
{
    const Ref<PZGameGridCellUI_R50> cell = pzGameBoard ? pzGameBoard->GetGridCell(column, row) : nullptr;
    const Ref<ParticleCanvasController> canvas = ParticleCanvasController::Instance();
    if (!cell || !canvas || disableFX || direction == MatchDirection::None) return;
    const Ref<SceneObject> light = Instantiate(Template::Load("VFX/VFX_UI_MatchLine"), Ref<SceneObject>(&canvas->GetObject()));
    if (!light) return;
    Vector3 place = cell->GetTransform().GetPosition();
    const Vector3 middle = pzGameBoard->GetTransform().GetPosition();
    (direction == MatchDirection::Horizontal ? place.x : place.y) = direction == MatchDirection::Horizontal ? middle.x : middle.y;
    light->GetTransform().SetPosition(place);
    if (direction == MatchDirection::Vertical) light->GetTransform().SetLocalEulerAngles({0, 0, 90});
    if (const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance())
        if (const Ref<Image> glow = light->GetComponentBelow<Image>()) glow->SetColor(holder->GetGemColor(gemType));
    PlayTween(light->GetComponent<UITweenController>());
}

// Over the two gems that the player has swapped in vain.
void LKGame_R50::ShowNoMatchPopup(bool isInvalid)
{
    const Ref<PZGameGridCellUI_R50> a = pzGame ? pzGame->swappedGridCells[0] : nullptr, b = pzGame ? pzGame->swappedGridCells[1] : nullptr;
    if (!a || !b || !pzGameBoard) return;
    if (!m_noMatchPopup)
        m_noMatchPopup = Instantiate(Template::Load("Prefabs/Battle/NoMatch"), Ref<SceneObject>(&pzGameBoard->GetObject()));
    Write(m_noMatchPopup->GetComponentBelow<Text>(Inactive::Include),
        ZQXLocalization::Get(isInvalid ? "!!R53_INVALID_ACTION" : "!!NO_MATCH"));

    static constexpr float kFarthest = 110; // from the board's middle, or the sign would leave the screen
    Vector3 place = (a->GetTransform().GetLocalPosition() + b->GetTransform().GetLocalPosition()) * 0.5f;
    place.x = std::clamp(place.x, -kFarthest, kFarthest);
    m_noMatchPopup->GetTransform().SetLocalPosition(place);
    m_noMatchPopup->SetActive(true);
    PlayTween(m_noMatchPopup->GetComponent<UITweenController>());
}
