#include "battle/hud/NextBossAttackTooltipManager.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HudParts.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/FactionEvents.h"
#include "ui/TemplateParts.h"

DESCRIBE(NextBossMoveScript_R53) { FIELDS(moveImage, descriptionText, grayFGImage) }
DESCRIBE(NextBossAttackTooltipManager)
{
    FIELDS(nextBossAttackGridLayout, nextBossAttackTemplate)
    OPTIONAL_FIELDS(opener, arrow)
}

void NextBossMoveScript_R53::Populate(const Ptr<BossAbilityData>& move, bool isUsed)
{
    if (move && moveImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(move->Icon, moveImage);
    if (const Ptr<BossTriggerScriptData> script = move ? move->bossScript() : nullptr) Write(descriptionText, script->Description());
    Switch(grayFGImage, isUsed);
}

// A closed list must not fill itself: the next tap would then close it once more.
void NextBossAttackTooltipManager::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onNextBossAttackChanged, &NextBossAttackTooltipManager::Populate);
}

void NextBossAttackTooltipManager::Populate()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!hud || hud->currentBossAbilitySet.empty() || !nextBossAttackGridLayout || !nextBossAttackTemplate) return;
    RemoveAllChild();
    for (int i = hud->currentBossAbilitySet.Count() - 1; i >= 0; --i) {
        const Ref<NextBossMoveScript_R53> cell =
            Instantiate(nextBossAttackTemplate, nextBossAttackGridLayout)->GetComponent<NextBossMoveScript_R53>();
        if (cell) cell->Populate(RowOf(hud->currentBossAbilitySet[size_t(i)]), i < hud->currentMoveIndex);
        listMove.Add(cell);
    }
}

void NextBossAttackTooltipManager::RemoveAllChild()
{
    Empty(nextBossAttackGridLayout);
    listMove.clear();
}

void NextBossAttackTooltipManager::OnFrame()
{
    for (const Touch& touch : Input::Touches()) {
        if (touch.phase != TouchPhase::Began) continue;
        const Ref<SceneObject> touched = EventSystem::Current().RayCast(touch.position).object;
        if (touched && opener && touched->IsBelow(*opener)) continue;
        RemoveAllChild();
        Switch(arrow, false);
        return GetObject().SetActive(false);
    }
}
