#include "factions/boss/BossAbilityTileScript_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossAbilityItem.h"
#include "ui/popups/UIToolTipController.h"

DESCRIBE(BossAbilityTileScript_R53)
{
    FIELDS(icon)
    BUTTONS(OnClickTile)
}

void BossAbilityTileScript_R53::Populate(const Ptr<BossAbilityItem>& ability, int bossLevel)
{
    bossAbilityItem = ability;
    m_bossLevel = bossLevel;
    if (ability->Form) ZQXResourceManager::LoadOnDemandLooseTextureToImage(ability->Form->Icon, icon);
}

void BossAbilityTileScript_R53::OnClickTile()
{
    if (!bossAbilityItem || !bossAbilityItem->Form) return;
    const Ptr<BossTriggerScriptData> script = bossAbilityItem->Form->bossScript();
    UIToolTipController::Instance()->Show(Ref<SceneObject>(&GetObject()), {},
        ZQXLocalization::Get(bossAbilityItem->Form->Name) + "\n\n" + (script ? script->Description() : "") + "\n\n" +
            ZQXLocalization::Fill("!!R53_AT_LVL", m_bossLevel));
}
