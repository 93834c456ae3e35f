// What the server says about an attack in an invasion.
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "engine/core/Guard.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"

using Type = ICMPMessageType;

static void EndBattle(Type type, MessageCursor data)
{
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (hud) hud->SetMatchResultReceived();
    GameStateData& state = PlayerInfoScript::State();
    state.isPopulatedEndMatchData = true;
    if (!ICMultiplayer::IsRefused(type))
        Guarded("the result of an attack", [&] {
            const Value& result = data.Current();
            state.InvasionRewardPoints.clear();
            for (const Value& points : result["points"].List()) state.InvasionRewardPoints.Add(points.To<int>());
            state.InvasionLootBoxRewardEntries.clear();
            for (const Value& item : result["rewards"].List())
                state.InvasionLootBoxRewardEntries.Add(New<RewardEntry>(item["id"].Text(), item["amount"].To<int>()));
        });
    // Also after a refusal, or the panel would wait for ever.
    if (const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController()) panel->MatchResultReceived();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(Type::INVASION_END_MATCH, EndBattle); });
