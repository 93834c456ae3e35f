#include "factions/boss/FBViewMyStat_R53.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "engine/scene/Instantiate.h"
#include "factions/boss/BossBoostTiles.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/PlayerBoostData.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionManager.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/flags/FlagData.h"
#include "items/flags/FlagManager.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/trainers/EntouragePreview.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBViewMyStat_R53)
{
    TEMPLATE("Prefabs/fb_view_my_stat");
    FIELDS(m_PlayerBoostPart, playerBoostPrefab, m_ScoutBoostPart, scoutBoostPrefab, figures)
}

static List<ScoutBoostInfo> ScoutedBoosts()
{
    const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance();
    return scouts ? scouts->GetScoutBoostInfo() : List<ScoutBoostInfo>();
}

Routine FBViewMyStat_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ptr<WrestlerItem> superstar = info->Get<Ptr<WrestlerItem>>("wrestler");
    const Ptr<BossItem> boss = info->Get<Ptr<FBRoomData_R53>>("selected_room")->bossItem;
    if (boss) {
        PopulateFBPlayerBoost(*boss);
        figures->Show(superstar, GetBuffsInBossBattle(*superstar, *boss));
    }
    PopulateScoutBoost();
    return UIScreen::PushRoutine(std::move(info));
}

void FBViewMyStat_R53::PopulateFBPlayerBoost(const BossItem& boss)
{
    Empty(m_PlayerBoostPart);
    for (const std::string& id : boss.Form->Attributes)
        if (const Ptr<PlayerBoostData> row = PlayerBoostDataManager::Instance().GetData(id))
            Instantiate(playerBoostPrefab, m_PlayerBoostPart)->GetComponent<FBRoomSlidePlayerBoostTile_R53>()->Populate(*row);
}

void FBViewMyStat_R53::PopulateScoutBoost()
{
    Empty(m_ScoutBoostPart);
    for (const ScoutBoostInfo& boost : ScoutedBoosts())
        Instantiate(scoutBoostPrefab, m_ScoutBoostPart)->GetComponent<FBRoomSlideScoutingBoostTile_R53>()->Populate(boost);
    Switch(m_ScoutBoostPart->GetParent(), m_ScoutBoostPart->ChildCount() > 0);
}

BuffList FBViewMyStat_R53::GetBuffsInBossBattle(const WrestlerItem& superstar, const BossItem& boss)
{
    BuffList buffs;
    if (const Ref<BoostController>& boosts = BoostController::Instance())
        for (const Ptr<BoostItem>& boost : boosts->GetWrestlerBoosts(superstar, /*isFeudOrFightCard=*/false, /*isOpponent=*/false,
                 PlayerInfoScript::Resources().playerFlagManager, FlagEffectType::FACTION_BOSS))
            buffs.Add(New<BuffData>(*boost));
    buffs.AddAll(TrainerDataManager::GetFilteredBuff(
        TrainerDataManager::Instance().GetActiveBuff(superstar, TrainerDataManager::Order::ByTalent), TrainerData::TrainerType::User));
    buffs.AddAll(BeltRuneManager_R39::GetBeltRuneBuffs(superstar, /*is_opponent=*/false));
    for (const Ptr<MomentPosterBoostItem>& boost : superstar.GetMomentPosterBoostsByGameMode(MomentPosterGameMode::FACTION_BOSS))
        if (boost->buffData) buffs.Add(boost->buffData);
    buffs.AddAll(boss.GetAttributeBuffs());
    for (const ScoutBoostInfo& boost : ScoutedBoosts())
        if (!boost.isMissing && boost.scoutBoostItem->buffData) buffs.Add(boost.scoutBoostItem->buffData);
    return buffs;
}
