#include "battle/hud/AbilityTrayScript.h"

#include "app/assets/ZQXTemplateManager.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/StatusDisplayController.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/LKGame_R50.h"
#include "core/IgnoreButtonInput.h"
#include "core/TFUtils.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(AbilityTrayScript)
{
    FIELDS(FillTileTemplate, AbilitySlots, SlotCells)
    BUTTONS(OnAbilityButtonClicked)
}
DESCRIBE(PartnerAbilityIcon) { FIELDS(heroPortraitScript) }

void AbilityTrayScript::OnCreated()
{
    abilityPopupDisabled = false;
    FillTileTemplate = ZQXTemplateManager::FixPrefab(FillTileTemplate);
}

// ---- The tiles

void AbilityTrayScript::PutSlotsToRest()
{
    for (size_t i = 0; i < AbilitySlots.size(); ++i) {
        if (!AbilitySlots[i]) continue;
        if (i == m_rest.size()) m_rest.Add({AbilitySlots[i]->GetLocalPosition(), AbilitySlots[i]->GetLocalScale()});
        AbilitySlots[i]->SetLocalPosition(m_rest[i].position);
        AbilitySlots[i]->SetLocalScale(m_rest[i].scale);
    }
}

void AbilityTrayScript::Populate(PlayerType side)
{
    player = side;
    for (const Ref<AbilityFillTileScript>& tile : std::exchange(TileScripts, {}))
        if (tile) DestroySoon(&tile->GetObject());
    PutSlotsToRest();
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    if (!combatant || !FillTileTemplate) return;
    const List<Ptr<AbilityState>>& moves = combatant->AbilitySet;
    isSuppression = InitSuppressionBuff(side, moves);
    for (int slot = 0; slot < SlotCells.Count(); ++slot) {
        const Ptr<AbilityState> move = At(moves, slot);
        Switch(SlotCells[size_t(slot)], move && move->Item);
    }
    for (int slot = 0; slot < moves.Count() && moves[size_t(slot)]; ++slot) {
        const Ref<Transform> place = At(AbilitySlots, slot);
        if (!place) return;
        const Ref<AbilityFillTileScript> tile = Instantiate(FillTileTemplate, &place->GetObject())->GetComponent<AbilityFillTileScript>();
        if (!tile) return;
        tile->Init(moves[size_t(slot)], slot, int(side), false, false);
        TileScripts.Add(tile);
    }
}

void AbilityTrayScript::ShowNonDefensiveAbilities(bool show)
{
    for (const Ref<AbilityFillTileScript>& tile : TileScripts) {
        const Ptr<AbilityItem> item = tile && tile->Ability ? tile->Ability->Item : nullptr;
        if (item && item->Form) tile->GetObject().SetActive(show || item->Form->Defensive());
    }
}

// ---- Moves that the other side's buffs make dearer

static bool Concerns(const BuffData& buff, const AbilityState& move)
{
    const Ptr<AbilityData> row = move.Item ? move.Item->Form : nullptr;
    return row && (buff.moveType == "AllMoveType" || buff.moveType == row->GetMoveType()) &&
           (buff.Gem == GemType::None || buff.Gem == row->CType()) && (buff.moveName == "AllMoveName" || buff.moveName == row->ID);
}

bool AbilityTrayScript::InitSuppressionBuff(PlayerType side, const List<Ptr<AbilityState>>& moves)
{
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    if (!combatant) return false;
    combatant->suppressionList.clear();
    const auto buffs = BoostController::Instance() ? BoostController::Instance()->GetCurrentBuffsInBattle(-side) : std::nullopt;
    if (!buffs) return false;
    for (const Ptr<AbilityState>& move : moves) {
        if (!move) continue;
        move->isSuppression = false;
        move->SetTotalSuppressionEffected(-1);
    }
    bool anySuppressed = false;
    for (const Ptr<BuffData>& buff : *buffs) {
        if (!buff || buff->Effect != BuffEffectType::Suppression) continue;
        List<Ptr<AbilityState>> candidates = moves;
        candidates.RemoveIf([&](const Ptr<AbilityState>& move) { return !move || !Concerns(*buff, *move); });
        for (int i = 0; i < buff->numberTarget && !candidates.empty(); ++i) {
            const size_t place = size_t(Random::Below(candidates.Count()));
            const Ptr<AbilityState> move = candidates[place];
            candidates.RemoveAt(place);
            move->isSuppression = true;
            move->SetTotalSuppressionEffected(move->totalSuppressionEffected() + buff->durationNumb);
            combatant->AddSuppresion(move->Item->Form->ID, buff);
            anySuppressed = true;
        }
    }
    return anySuppressed;
}

static int TurnsLeft(const List<PlayerState::SuppressionInfo>& suppressions)
{
    int most = 0;
    for (const PlayerState::SuppressionInfo& one : suppressions) {
        if (one.turnsLeft == 0) return 0;
        most = std::max(most, one.turnsLeft);
    }
    return most;
}

Routine AbilityTrayScript::ShowSuppression()
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!isSuppression || !game) co_return;
    struct Announcement {
        PlayerType side;
        std::string color;
        int turns;
    };
    List<Announcement> announcements;
    for (const PlayerType side : {PlayerType::User, PlayerType::Opponent}) {
        const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
        if (!combatant) continue;
        for (const Ptr<AbilityState>& move : combatant->AbilitySet) {
            const Ptr<AbilityData> row = move && move->Item ? move->Item->Form : nullptr;
            const List<PlayerState::SuppressionInfo>* suppressions = row ? combatant->suppressionList.Find(row->ID) : nullptr;
            if (suppressions && !suppressions->empty())
                announcements.Add({side, TFUtils::GetGemTextColor(row->CType(), row->GetColorName()), TurnsLeft(*suppressions)});
        }
    }
    co_await Until([game] { return !game || game->mGameState == GameState::WaitForIntro; });
    co_await Seconds(2);
    for (const Announcement& one : announcements) {
        if (const Ref<StatusDisplayController> display = StatusDisplayController::Instance())
            display->ShowSuppressionStatus(one.side, one.color, one.turns);
        co_await Seconds(2);
    }
}

// ---- A tap

void AbilityTrayScript::OnAbilityButtonClicked(int side)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!game || !hud) return;
    if (game->isAutoPlay && hud->autoplayUI) return hud->autoplayUI->Shake();
    if (IsBattleBusy() || abilityPopupDisabled) return;
    if (!PZGameUI_R50::Instance() || PZGameUI_R50::Instance()->GetPuzzleState() != PuzzleState::Play) return;
    if (TutorialController::IsTeaching())
        if (const Ref<IgnoreButtonInput> lock = GetComponent<IgnoreButtonInput>(); lock && lock->Lock) return;
    UIManager::Instance()->QueuePush(
        AbilityPopupController::templateName, New<ScreenInfo>(ScreenInfo{{AbilityPopupController::playerType, ToPlayerType(side)}}));
    hud->HideGemInfo();
}
