#include "factions/boss/BossStyleLevels.h"

#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/LobbySuperstar.h"
#include "items/tiles/ItemManager.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(BossStyleLevels) { FIELDS(levels) }
DESCRIBE(FBRoomOTRTooltipTile_R53) { FIELDS(icon, m_RewardAmount_txt, m_RewardPart, m_ClaimedRewardCheckMark_go) }
DESCRIBE(BossRewardsOnce) { FIELDS(tiles) }

void BossStyleLevels::Show()
{
    const auto& beaten = FBLobbyManager_R53::Instance()->GetHighestBossDiffDefeatedAllSubclass();
    for (size_t style = 0; style < std::min(levels.size(), beaten.size()); ++style)
        levels[style]->SetText(LobbySuperstar::LevelText(beaten[style]));
}

void FBRoomOTRTooltipTile_R53::Populate(const std::string& reward, bool isClaimed)
{
    const List<std::string> parts = Split(reward, ':');
    const int amount = parts.size() == 2 ? TFUtils::GetIntValue(parts[1]) : 0;
    Switch(m_RewardPart, amount > 0);
    if (amount <= 0) return;
    ItemManager::LoadItemSpriteToImage(icon, reward);
    m_RewardAmount_txt->SetText("x" + Grouped(amount));
    Switch(m_RewardAmount_txt, !isClaimed);
    Switch(m_ClaimedRewardCheckMark_go, isClaimed);
}

void BossRewardsOnce::Show(const BossItem& boss)
{
    const List<std::string>& rewards = boss.Form->Rewards;
    const bool hasAll = rewards.size() == tiles.size();
    for (size_t style = 0; style < tiles.size(); ++style)
        tiles[style]->Populate(
            hasAll ? rewards[style] : "", FBLobbyManager_R53::Instance()->IsClaimedOTR(SuperstarStyleType(style), boss.Form->Diff));
}

void BossRewardsOnce::Populate(Ptr<ScreenInfo> info)
{
    if (const Ptr<BossItem> boss = info->TryGet<Ptr<BossItem>>("boss")) Show(*boss);
}
