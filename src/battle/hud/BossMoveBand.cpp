#include "battle/hud/BossMoveBand.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HudParts.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/FactionEvents.h"
#include "ui/TemplateParts.h"

DESCRIBE(BossMoveBand) { FIELDS(icon, title, words) }

void BossMoveBand::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onNextBossAttackChanged, &BossMoveBand::Show);
    Show();
}

void BossMoveBand::Show()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ptr<BossAbilityData> row = hud ? RowOf(At(hud->currentBossAbilitySet, hud->currentMoveIndex)) : nullptr;
    if (!row) return;
    if (icon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(row->Icon, icon);
    Write(title, ZQXLocalization::Get(row->Name));
    if (const Ptr<BossTriggerScriptData> script = row->bossScript()) Write(words, script->Description());
}
