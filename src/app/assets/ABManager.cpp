#include "app/assets/ABManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "engine/core/Any.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "superstars/AbilityData.h"
#include "superstars/AbilityItem.h"
#include "superstars/SkinVisualData.h"
#include "superstars/SSGroupData.h"
#include "superstars/VictoryAnimData.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"

DESCRIBE(ABManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

std::string ABManager::GetABVersion(std::string_view bundleName, Hash128 hash, const std::string& latestUrl)
{
    const std::string key = "ab_" + std::string(bundleName);
    const List<std::string> known = Split(Preferences::GetText(key), ',');
    if (known.size() == 2 && known[1] == hash.ToText()) return known[0];
    Preferences::SetText(key, latestUrl + "," + hash.ToText());
    return latestUrl;
}

// The rows keep the bundles, so the battle finds them open.
void ABManager::LoadRoster(const WrestlerItem& wrestler)
{
    if (ZQXLODManager::IsLowEndDevice()) return;
    const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(wrestler.Form->GroupID());
    const Ptr<SkinVisualData>& look = wrestler.EquipedSkinVisual;
    if (group) StartRoutine(SSGroupData::LoadRosterAssetBundleRoutine(group, nullptr, {}, look ? look->ID : std::string_view()));
}
void ABManager::LoadFighter(const WrestlerItem& wrestler)
{
    LoadRoster(wrestler);
    for (const Ptr<AbilityItem>& move : wrestler.AbilitySet)
        if (move && move->Form && !move->Form->GetAbilityAssetBundle() && !move->Form->AnimTrigger().empty())
            StartRoutine(AbilityData::LoadAbilityAssetBundleRoutine(move->Form, nullptr, {}));
}

void ABManager::PreloadAssetBundles()
{
    const GameStateData& state = PlayerInfoScript::State();
    const bool isBoss = BattleConnectionManager_R50::IsBossBattleMode();
    for (const Ptr<WrestlerItem>& wrestler : state.PlayerWrestlers)
        if (wrestler && wrestler->Form) LoadFighter(*wrestler);
    if (isBoss) {
        const Ptr<WrestlerItem> boss = state.OpponentWrestlers.empty() ? nullptr : state.OpponentWrestlers[0];
        if (boss && boss->Form) LoadRoster(*boss);
        PlayerInfoScript::Instance()->GetBundleBossMoves(nullptr);
    } else {
        for (const Ptr<WrestlerItem>& wrestler : state.OpponentWrestlers)
            if (wrestler && wrestler->Form) LoadFighter(*wrestler);
    }
    VictoryAnimDataManager::Instance().ResetRandomVictory();
    LoadVictoryAnimations(state.PlayerWrestlers, 0);
    LoadVictoryAnimations(state.OpponentWrestlers, 1);
}

void ABManager::LoadVictoryAnimations(const List<Ptr<WrestlerItem>>& team, int side)
{
    VictoryAnimDataManager& table = VictoryAnimDataManager::Instance();
    auto load = [&](const Ptr<VictoryAnimData>& row) {
        if (row) StartRoutine(VictoryAnimData::LoadVictoryAssetBundleRoutine(row, nullptr, {}));
        return row != nullptr;
    };
    if (load(table.FindExlusiveVictory(team, true, 0))) return;
    const bool first = load(table.FindExlusiveVictory(team, false, 0)), second = load(table.FindExlusiveVictory(team, false, 1));
    if (first || second) return;
    table.SetRandomVictory(side);
    if (size_t(side) < table.SelectedVictories.size()) load(table.SelectedVictories[size_t(side)]);
}
