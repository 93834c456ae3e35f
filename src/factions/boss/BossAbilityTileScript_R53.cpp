#include "factions/boss/BossAbilityTileScript_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"

DESCRIBE(BossAbilityTileScript_R53)
{
    FIELDS(icon)
    BUTTONS(OnClickAbility)
}
DESCRIBE(FBRoomSlideBossAbilityTile_R53) { FIELDS(m_AbilityDesc_img) }

void BossAbilityTileScript_R53::Populate(const Ptr<BossAbilityItem>& item, int bossLevel)
{
    ability = item;
    m_bossLevel = bossLevel;
    if (ability->Form) ZQXResourceManager::LoadOnDemandLooseTextureToImage(ability->Form->Icon, icon);
}
void FBRoomSlideBossAbilityTile_R53::Populate(const Ptr<BossAbilityItem>& item, int bossLevel)
{
    BossAbilityTileScript_R53::Populate(item, bossLevel);
    Write(m_AbilityDesc_img, item->Form ? ZQXLocalization::Get(item->Form->Name) : "");
}

// An easier boss hits less hard.
std::string BossAbilityTileScript_R53::DescribeLevel() const
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    const Ptr<BossItem> first = events ? events->GetMinimumLevelBossByAbility(ability->Form->ID) : nullptr;
    if (!first) return {};
    const std::string since = "\n\n" + ZQXLocalization::Fill("!!R53_UNLOCK_AT_BOSS_LEVEL", first->Form->Diff);
    return first->Form->Diff < m_bossLevel ? since + "\n" + ZQXLocalization::Fill("!!BOSS_MOVE_AT_LEVEL", m_bossLevel) : since;
}

void BossAbilityTileScript_R53::OnClickAbility()
{
    if (!ability || !ability->Form) return;
    const Ptr<BossTriggerScriptData> script = ability->Form->bossScript();
    UIToolTipController::Instance()->Show(Ref<SceneObject>(&GetObject()), {},
        ZQXLocalization::Get(ability->Form->Name) + "\n\n" + (script ? script->Description() : "") + DescribeLevel());
}
