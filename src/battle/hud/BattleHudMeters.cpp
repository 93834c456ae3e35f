#include "battle/hud/BattleHudControllerUI_R50.h"

#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/AbilityTrayScript.h"
#include "battle/hud/HudParts.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemMatchLogic_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Value.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/TweenRotation.h"
#include "ui/tweens/UITweenController.h"

using Hud = BattleHudControllerUI_R50;

static const StepPresenters s_steps({
    {Steps::SetAbilityMP, &Hud::SetAbilityMeter},
    {Steps::ShowFillAbilityTextEffect, &Hud::ShowFillAbilityTextEffect},
});

// ---- One meter

int Hud::FillAbilityMeter(const Ptr<AbilityState>& ability, float fillAmount, bool effectsOnly, GemType gemTypeOfFill, bool calculationOnly,
    bool enableTextEffect)
{
    if (!ability) return 0;
    const float scaled = abilityFillAmountScale * fillAmount;
    const int before = ability->CostFilled;
    int after = ability->ClampCostFilled(ToInt(scaled + float(before)));
    if (!effectsOnly && !calculationOnly) {
        ability->FillAbilityMeter(ToInt(scaled));
        after = ability->CostFilled;
    }
    const Ref<AbilityFillTileScript> tile = GetAbilityTile(ability);
    if (tile && !calculationOnly) tile->SetTargetValue(float(ability->CostFilled));
    if (tile && enableTextEffect) tile->ShowFillTextEffect_R33(ToInt(scaled));
    if (calculationOnly || !tile) return after - before;

    if (scaled > 0 && after != before) {
        if (before < ability->GetLinkBasedCost()) PlayTween(tile->AbilityChargeTween);
        if (const Color* color = gemColors.Find(gemTypeOfFill))
            for (const Ref<Image>& image : tile->AbilityChargeImages)
                if (image) image->SetColor(*color);
    } else if (ability->CostFilled < before) {
        PlayTween(tile->AbilityDepletedTween);
    }
    return after - before;
}

int Hud::CalcAbilityFillAmount(const GemMatchLogic_R50& match, GemType matchGemType) const
{
    return match.CalcAbilityFillAmount(matchGemType);
}

int Hud::CalcAbilityFillAmount(int matchIndex, const GemMatchLogic_R50& match, GemType matchGemType) const
{
    return match.CalcAbilityFillAmount(matchGemType, matchIndex);
}

// ---- Steps

static const List<Ptr<PlayerState>>& CombatantsOf(int side)
{
    static const List<Ptr<PlayerState>> s_none;
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game || side < 0 || side > 1) return s_none;
    return side == 0 ? game->UserPlayers : game->OpponentPlayers;
}

static Ptr<AbilityState> FindMove(int side, const std::string& moveId)
{
    const Ptr<PlayerState> combatant = FindWhoKnows(side, moveId);
    return combatant ? combatant->GetAbilityState(moveId) : nullptr;
}

void Hud::FillAbilityMeter_R50(const std::string& data, Completion<> done, bool isRestore)
{
    const StepFields fields(data);
    if (fields.Count() >= 5) {
        if (const Ptr<AbilityState> move = FindMove(ParseNumber<int>(fields.Text(0)), fields.Text(1))) {
            const int amount = ParseNumber<int>(fields.Text(2)) - (isRestore ? move->CostFilled : 0);
            FillAbilityMeter(move, float(amount), fields.Flag(3), GemType(ParseNumber<int>(fields.Text(4))), false, false);
        }
    }
    done();
}

void Hud::ShowFillAbilityTextEffect(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() >= 3)
        if (const Ref<AbilityFillTileScript> tile = GetAbilityTile(FindMove(ParseNumber<int>(fields.Text(0)), fields.Text(1))))
            tile->ShowFillTextEffect_R33(fields.Int(2));
    done();
}

// [["MOVE,5", ...], [...]]: the user's side, then the opponent's.
void Hud::SetAbilityMeter(const std::string& data)
{
    Guarded("the meters of the battle server", [&] {
        List<List<std::string>> meters;
        for (const Value& side : Json::Parse(data).List()) {
            meters.Add({});
            for (const Value& entry : side.List()) meters.back().Add(entry.Text());
        }
        if (meters.Count() < 2) return;
        SetAbilityMP(0, meters);
        SetAbilityMP(1, meters);
        if (const Ref<AbilityPopupController> popup = AbilityPopupController::Instance(); popup && popup->IsShow()) popup->OnClickHide();
    });
}

void Hud::SetAbilityMP(int index, const List<List<std::string>>& meters)
{
    const int side = std::clamp(index, 0, 1);
    for (const std::string& entry : At(meters, side)) {
        const StepFields fields(entry);
        if (fields.Count() < 2) continue;
        for (const Ptr<PlayerState>& combatant : CombatantsOf(side)) {
            const Ptr<AbilityState> move = combatant ? combatant->GetAbilityState(fields.Text(0)) : nullptr;
            if (!move) continue;
            move->CostFilled = 0;
            FillAbilityMeter(move, float(fields.Int(1)), false, move->Item->Form->CType(), false, false);
        }
    }
}

// ---- Tiles and trays

Ref<AbilityFillTileScript> Hud::GetAbilityTile(const Ptr<AbilityState>& ability) const
{
    const Ref<AbilityTrayScript> tray = ability ? At(AbilityTrays, int(ability->Owner)) : nullptr;
    if (!tray) return nullptr;
    return tray->TileScripts.Find([&](const Ref<AbilityFillTileScript>& tile) { return tile && tile->Ability == ability; });
}

void Hud::PopulateMoveTiles(PlayerType side)
{
    if (const Ref<AbilityTrayScript> tray = At(AbilityTrays, int(side))) tray->Populate(side);
}

void Hud::UpdateAbilityFillTileImage(PlayerType side)
{
    const Ref<AbilityTrayScript> tray = At(AbilityTrays, int(side));
    if (!tray) return;
    for (const Ref<AbilityFillTileScript>& tile : tray->TileScripts)
        if (tile) tile->UpdateFillImage();
}

void Hud::UpdateHiddenAbilities(PlayerType side)
{
    const Ref<AbilityTrayScript> tray = At(AbilityTrays, int(side));
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    if (tray && combatant) tray->ShowNonDefensiveAbilities(!combatant->pinned && !combatant->inSubmission);
}

Ref<AbilityTrayScript> Hud::FindAbilityTrayScript(const std::string& abilityId) const
{
    const Ptr<PlayerState> combatant = LKGame_R50::Playing();
    return At(AbilityTrays, combatant && combatant->GetAbilityState(abilityId) ? 0 : 1);
}

Ref<AbilityFillTileScript> Hud::FindAbilityFillTileScript(const std::string& abilityId) const
{
    const Ref<AbilityTrayScript> tray = FindAbilityTrayScript(abilityId);
    if (!tray) return nullptr;
    return tray->TileScripts.Find([&](const Ref<AbilityFillTileScript>& tile) {
        const Ptr<AbilityItem> item = tile && tile->Ability ? tile->Ability->Item : nullptr;
        return item && item->Form && item->Form->ID == abilityId;
    });
}

void Hud::PlayAbilityAnim(const std::string& abilityId)
{
    const Ref<AbilityFillTileScript> tile = FindAbilityFillTileScript(abilityId);
    if (!tile || !tile->shakeShowTween) return;
    if (const Ref<TweenRotation> turn = tile->shakeShowTween->GetComponent<TweenRotation>()) turn->SetComponentEnabled(true);
    tile->shakeShowTween->Play();
}

void Hud::StopAbilityAnim(const std::string& abilityId)
{
    const Ref<AbilityFillTileScript> tile = FindAbilityFillTileScript(abilityId);
    if (!tile) return;
    if (const Ref<TweenRotation> turn = tile->shakeShowTween ? tile->shakeShowTween->GetComponent<TweenRotation>() : nullptr)
        turn->SetComponentEnabled(false);
    tile->GetTransform().SetLocalEulerAngles({});
}

void Hud::UpdateAbilityUIOrder(const std::string& abilityId)
{
    if (const Ref<AbilityTrayScript> tray = FindAbilityTrayScript(abilityId)) tray->GetObject().SetAsLastSibling();
}

Ref<AbilityTrayScript> Hud::GetPlayerAbilityTrayScript() const { return At(AbilityTrays, 0); }
