#include "battle/session/BattleRequests.h"

#include "app/profile/PlayerRequests.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest StartMatch(const MatchStart& match, MessageCallback callback)
{
    bool isCampaign = match.type == "pve", usesConsumables = isCampaign || match.type == "ff";
    return Post("lk_match/r25/match/start_match/",
        {{"wrestler_ids", TrainersOf(match.wrestlerIds)}, {"match_type", match.type}, {"book_id", match.bookId, isCampaign},
            {"difficulty", match.difficulty, isCampaign}, {"league_id", match.leagueId, isCampaign},
            {"quest_id", match.questId, isCampaign},
            {"consumable_ids", JsonText(match.consumableIds), usesConsumables && !match.consumableIds.empty()}},
        std::move(callback));
}

UnsentRequest EndMatch(const MatchEnd& match, MessageCallback callback)
{
    PayloadFields fields = {{"match_type", match.type}, {"wrestler_ids", JsonText(match.wrestlerIds)},
        {"damage_list", JsonText(match.damage)}, {"book_id", match.bookId}, {"league_id", match.leagueId}, {"quest_id", match.questId}};
    AddOutcome(fields, match);
    return Post("lk_match/r25/match/end_match/", fields, std::move(callback),
        {.onTimeout = OnTimeoutErrorOverride_PvE, .unsignedFields = {{"alt_slot", match.loadout}}});
}

UnsentRequest GetMatchResults(const std::string& battleId, MessageCallback callback)
{
    return Post("lk_battle/get_match_results/", {{"battle_id", battleId}}, std::move(callback),
        {.onTimeout = OnTimeoutErrorOverride_PvE, .answer = ICMPMessageType::GET_MATCH_RESULTS});
}

UnsentRequest GetBossMatchResult(const std::string& battleId, MessageCallback callback)
{
    return Post("lk_battle/get_boss_battle_match_result", {{"battle_id", battleId}}, std::move(callback),
        {.onTimeout = OnTimeoutErrorOverride_PvE, .answer = ICMPMessageType::GET_BOSS_MATCH_RESULT});
}

UnsentRequest Resurrect(const std::string& wrestlerId, int resurrectCount, const std::string& battleId,
    const std::optional<std::string>& stageId, MessageCallback callback)
{
    return Post("lk_match/r21/match/resurrect/",
        {{"wrestler_id", wrestlerId}, {"resurrect_count", resurrectCount}, {"battle_id", battleId},
            {"stage_id", stageId.value_or(""), stageId.has_value()}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::RESURRECT});
}

UnsentRequest ResurrectBossBattle(
    const std::string& wrestlerId, const std::string& battleId, const std::optional<std::string>& stageId, MessageCallback callback)
{
    return Post("lk_battle/boss_battle_resurrect/",
        {{"wrestler_id", wrestlerId}, {"battle_id", battleId}, {"stage_id", stageId.value_or(""), stageId.has_value()}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::RESURRECT});
}

void CheckPurse(bool, const Value&)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!session || !session->IsBattleRunning() || !game || game->isMatchOver) GetAllCurrency()->Execute();
}

}
