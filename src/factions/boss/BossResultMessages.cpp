// What a fight against the boss has brought.
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "data/Cells.h"
#include "engine/core/Guard.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"

// "SoftCurrency:500,GachaToken:2". What is no pair is skipped.
static List<Ptr<RewardEntry>> ReadRewards(const Value& rewards, std::string_view key)
{
    List<Ptr<RewardEntry>> entries;
    for (const std::string& piece : SplitAndTrim(TFUtils::LoadString(rewards, key, ""), ','))
        if (const List<std::string> pair = Split(piece, ':'); pair.size() == 2)
            entries.Add(New<RewardEntry>(pair[0], ParseNumber<int>(pair[1])));
    return entries;
}

// battle, rewards, victory, away from the keyboard, mentor bonuses; the last two may be missing
static void ProcessGetBossMatchResults(ICMPMessageType type, MessageCursor data)
{
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (hud) hud->SetMatchResultReceived();
    if (ICMultiplayer::IsRefused(type)) { // mostly not ready yet; asking again has an end, whatever the reason is
        if (hud) hud->CheckGetMatchResult(int(BattleConnectionManager_R50::Instance()->battleType));
        return;
    }

    ValueList values = {data.Current()};
    while (data.MoveNext()) values.push_back(data.Current());
    GameStateData& state = PlayerInfoScript::State();
    if (values.size() < 3 || values[0].To<std::string>() != state.battle_id) return; // of another battle
    state.isPopulatedEndBossMatchData = true;
    const bool isVictory = values[2].To<bool>();
    if (LKGame_R50::HasInstance()) LKGame_R50::Instance()->isVictoryBossBattle = isVictory;

    const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController();
    if (!panel) return; // the player has left the battle
    Guarded("the rewards of a boss", [&] {
        panel->FactionBoss_Bonus = ReadRewards(values[1], "Bonus");
        panel->FactionBoss_OTR = ReadRewards(values[1], "OTR");
        panel->leaderboardScore = TFUtils::LoadInt(values[1], "LBScore", 0);
    });
    panel->matchWarScore = panel->leaderboardScore;
    panel->isVictory = isVictory;
    if (values.size() > 3) panel->isAfk = values[3].To<bool>();
    if (values.size() > 4) panel->CacheMentorReward(values[4]);
    panel->MatchResultReceived();
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::GET_BOSS_MATCH_RESULT, ProcessGetBossMatchResults); });
