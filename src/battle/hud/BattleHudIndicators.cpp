/*
 * Puts damage and healing numbers over the fighters' portraits and over gems on the board. The
 * calls for portraits all end in ShowDamageIndicator, while the numbers over gems can also come
 * from a battle step whose text names a cell and a value. The two halves use opposite signs: over
 * portraits a positive number is damage, over gems it is healing.
 */
#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/DamageIndicator.h"
#include "battle/hud/GemDamageIndicator.h"
#include "battle/hud/HudParts.h"
#include "battle/session/BattleSteps.h"
#include "core/EngineExtensions.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Transform.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "ui/text/Grouped.h"

using Hud = BattleHudControllerUI_R50;

// Pairs the battle step with the method that shows it; as a static object it is built without a
// call from the HUD.
static const StepPresenters s_steps({{Steps::ShowDamageOrHealIndicator, &Hud::ShowDamageOrHealIndicator}});

// ---- Over portraits

void Hud::ShowDamageText(int damageAmount, int side, bool isCritical) { ShowDamageIndicator(side, damageAmount, isCritical); }
// Healing travels as negative damage: 50 healed points are passed on as -50.
void Hud::ShowHealText(int healAmount, int side) { ShowDamageIndicator(side, -healAmount, false); }
void Hud::ShowDamageOrHealText(int amount, int side, int, bool isCritical) { ShowDamageIndicator(side, amount, isCritical); }

void Hud::ShowDamageIndicator(int side, int damage, bool isCritical)
{
    if (!WrestlerDamageIndicatorTemplate) return;
    const Ref<Transform> parent = At(WrestlerDamageIndicatorParents, side);
    const Ref<DamageIndicator> indicator = Instantiate(WrestlerDamageIndicatorTemplate, parent ? &parent->GetObject() : nullptr);
    ZQXResourceManager::ApplyFastUIShaderToChildren(indicator->GetObject());
    indicator->Setup(side, damage, isCritical);
}

const List<Ref<Text>>& Hud::DamageLabels() const
{
    // The method returns a reference, so the empty list has to outlive the call.
    static const List<Ref<Text>> s_none;
    return PlayerInfoScript::HasInstance() && PlayerInfoScript::State().CurrentActiveQuest ? damageLabels_PinMeter : s_none;
}

// ---- Over gems

void Hud::ShowDamageOrHeal(const Cell& cell, int value)
{
    if (!gemDamageIndicator || !cell) return;
    const Ref<SceneObject> parent = cell->GetObject().GetParent();
    const Ref<GemDamageIndicator> copy = EngineExtensions::InstantiateAsChild(parent, gemDamageIndicator);
    if (!copy) return;
    // ShowGemDamage looks for names that end in a column and a row, so it does not add its damage
    // to these numbers.
    copy->GetObject().SetName(gemDamageIndicator->GetObject().GetName() + "_" + (value < 1 ? "damage" : " heal"));
    cell->AddGemDamageIndicator(copy);
    copy->GetTransform().SetPosition(cell->GetTransform().GetPosition());
    // Zero counts as damage here. The sign is dropped from the text, so -12 is a red 12 and the
    // colour alone tells the two apart.
    const Color color = value < 1 ? Color(1, 0, 0, 1) : Color(0, 1, 0, 1);
    if (copy->label) {
        copy->label->SetText(Grouped(std::abs(value)));
        copy->label->SetColor(color);
    }
    // An outline of the same colour would swallow the number.
    if (copy->outline && copy->outline->GetEffectColor() == color) copy->outline->SetEffectColor({1, 1, 1, color.a});
}

void Hud::ShowDamageOrHealIndicator(const std::string& data, Completion<> done)
{
    const List<std::string> parts = Split(data, ',');
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (parts.Count() >= 3 && puzzle) {
        const Cell cell = puzzle->ParseGridCell(parts[0], parts[1]);
        if (cell && cell->block) {
            int value = 0;
            TryParseNumber(parts[2], value);
            cell->block->Bounce();
            ShowDamageOrHeal(cell, value);
        }
    }
    // This runs on every path, also after too few parts or an empty cell, so that whoever waits
    // for the step can go on.
    done();
}
