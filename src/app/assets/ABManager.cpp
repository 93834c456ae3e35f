#include "app/assets/ABManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "engine/core/Any.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/VictoryAnimData.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(ABManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static std::string KeyOf(std::string_view bundleName) { return "ab_" + std::string(bundleName); }

std::string ABManager::GetABVersion(std::string_view bundleName, Hash128 hash, const std::string& latestUrl)
{
    const std::string key = KeyOf(bundleName);
    const List<std::string> known = Split(Preferences::GetText(key), ',');
    if (known.size() == 2 && known[1] == hash.ToText()) return known[0];
    Preferences::SetText(key, latestUrl + "," + hash.ToText());
    return latestUrl;
}

void ABManager::ForgetABVersion(std::string_view bundleName) { Preferences::Delete(KeyOf(bundleName)); }

namespace {

// Begins the loads of one battle and counts them. The rows keep the bundles, so the battle finds them open.
class BattlePreload {
public:
    BattlePreload(Component& host, Callback<> eachDone) : m_host(host), m_done([eachDone](const auto&...) { eachDone(); }) {}

    void LoadRoster(const WrestlerItem& wrestler)
    {
        if (ZQXLODManager::IsLowEndDevice()) return;
        const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(wrestler.Form->GroupID());
        const Ptr<SkinVisualData>& look = wrestler.EquipedSkinVisual;
        if (group) Begin(SSGroupData::LoadRosterAssetBundleRoutine(group, m_done, {}, look ? look->ID : std::string_view()));
    }

    void LoadFighters(const List<Ptr<WrestlerItem>>& team)
    {
        for (const Ptr<WrestlerItem>& wrestler : team) {
            if (!wrestler || !wrestler->Form) continue;
            LoadRoster(*wrestler);
            for (const Ptr<AbilityItem>& move : wrestler->AbilitySet)
                if (move && move->Form && !move->Form->abilityAnimBundle() && !move->Form->AnimTrigger().empty())
                    Begin(AbilityData::LoadAbilityAssetBundleRoutine(move->Form, m_done, {}));
        }
    }

    void LoadBoss(const List<Ptr<WrestlerItem>>& team)
    {
        if (!team.empty() && team[0] && team[0]->Form) LoadRoster(*team[0]);
        count += PlayerInfoScript::Instance()->GetBundleBossMoves([done = m_done](const Ptr<Bundle>& bundle) { done(bundle, {}); });
    }

    void LoadVictoryAnimations(const List<Ptr<WrestlerItem>>& team, int side)
    {
        VictoryAnimDataManager& table = VictoryAnimDataManager::Instance();
        if (LoadVictory(table.FindExlusiveVictory(team, true, 0))) return;
        const bool first = LoadVictory(table.FindExlusiveVictory(team, false, 0));
        const bool second = LoadVictory(table.FindExlusiveVictory(team, false, 1));
        if (first || second) return;
        table.SetRandomVictory(side);
        if (size_t(side) < table.SelectedVictories.size()) LoadVictory(table.SelectedVictories[size_t(side)]);
    }

    int count = 0;

private:
    bool LoadVictory(const Ptr<VictoryAnimData>& row)
    {
        if (row) Begin(VictoryAnimData::LoadVictoryAssetBundleRoutine(row, m_done, {}));
        return row != nullptr;
    }

    void Begin(Routine load)
    {
        count++;
        m_host.StartRoutine(std::move(load));
    }

    Component& m_host;
    const HeldBundle::Done m_done;
};

}

int ABManager::PreloadAssetBundles(Callback<> eachDone)
{
    const GameStateData& state = PlayerInfoScript::State();
    BattlePreload preload(*this, std::move(eachDone));
    preload.LoadFighters(state.PlayerWrestlers);
    if (BattleConnectionManager_R50::IsBossBattleMode()) preload.LoadBoss(state.OpponentWrestlers);
    else preload.LoadFighters(state.OpponentWrestlers);
    VictoryAnimDataManager::Instance().ResetRandomVictory();
    preload.LoadVictoryAnimations(state.PlayerWrestlers, 0);
    preload.LoadVictoryAnimations(state.OpponentWrestlers, 1);
    return preload.count;
}

int ABManager::LoadVictoryAnimations(const List<Ptr<WrestlerItem>>& team, int side, Callback<> eachDone)
{
    BattlePreload preload(*this, std::move(eachDone));
    preload.LoadVictoryAnimations(team, side);
    return preload.count;
}
