#include "campaign/CampaignRequests.h"

#include "campaign/Book_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetPVEProgress(MessageCallback callback)
{
    return Post("pve/progress/", {}, std::move(callback), {.answer = ICMPMessageType::GET_PVE_PROGRESS});
}

UnsentRequest GetTodaysMapTemplate(const std::string& leagueId, int difficulty, MessageCallback callback)
{
    return Post("pve/get_league_map_template", {{"league_id", leagueId}, {"difficulty", difficulty}}, std::move(callback));
}

UnsentRequest UseAmbush(
    const std::string& ticketName, const std::string& leagueId, int questDifficulty, const std::string& questId, MessageCallback callback)
{
    return Post("pve/ambush/",
        {{"ticket", ticketName}, {"league_id", leagueId}, {"quest_id", questId}, {"difficulty", std::to_string(questDifficulty)}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::USE_AMBUSH});
}

UnsentRequest JoinFightCard(const std::string& fightCardId, const List<std::string>& wrestlerIds, int totalTalent, MessageCallback callback)
{
    return Post("pve/join_fight_card/",
        {{"wrestler_ids", JsonText(wrestlerIds)}, {"fight_card_id", fightCardId}, {"total_talent", totalTalent}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::JOIN_FIGHT_CARD});
}

UnsentRequest ExitFightCard(const std::string& fightCardId, MessageCallback callback)
{
    return Post("pve/exit_fight_card/", {{"fight_card_id", fightCardId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::EXIT_FIGHT_CARD}); // only its first answer names those who are free again
}

UnsentRequest GetNewPVEData(MessageCallback callback)
{
    return Post("lk_modular_pve/get_new_pve_data/", {}, std::move(callback), {.flexBuffers = true});
}

UnsentRequest GetNewPVEProgress(const List<std::string>& bookIDs, MessageCallback callback)
{
    return Post("lk_modular_pve/get_new_pve_progress/", {{"unique_ids", JsonText(bookIDs)}}, std::move(callback));
}

UnsentRequest JoinChapter(const std::string& uniqueId, const std::string& chapterId, int difficulty, MessageCallback callback)
{
    return Post("lk_modular_pve/join_chapter/", {{"unique_id", uniqueId}, {"chapter_id", chapterId}, {"difficulty", difficulty}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::JOIN_CHAPTER_R46});
}

UnsentRequest EquipEnforcer(
    const std::string& uniqueId, const std::string& chapterId, int difficulty, const Value& enforcers, MessageCallback callback)
{
    return Post("lk_modular_pve/equip_enforcer/",
        {{"unique_id", uniqueId}, {"chapter_id", chapterId}, {"difficulty", difficulty}, {"enforcers", JsonText(enforcers)}},
        std::move(callback), {.answer = ICMPMessageType::EQUIP_ENFORCER});
}

UnsentRequest GetLeaderboardData(const std::string& bookId, const std::string& chapterId, int difficulty, MessageCallback callback)
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBookById(bookId);
    return Post("lk_modular_pve/get_leaderboard/",
        {{"unique_id", bookId}, {"chapter_id", chapterId}, {"difficulty", difficulty}, {"cumulative", 1, book && book->IsWebGrandTour}},
        std::move(callback));
}

UnsentRequest GetLeaderboardRank(const std::string& uniqueId, const std::string& unlockedChapterList, MessageCallback callback)
{
    return Post("lk_modular_pve/get_leaderboard_ranks_in_book/", {{"unique_id", uniqueId}, {"chapter_list", unlockedChapterList}},
        std::move(callback));
}

UnsentRequest GetLeaderboardReward(const std::string& uniqueId, const std::string& unlockedChapterList, MessageCallback callback)
{
    return Post("lk_modular_pve/get_leaderboard_rewards_in_book/", {{"unique_id", uniqueId}, {"chapter_list", unlockedChapterList}},
        std::move(callback), {.answer = ICMPMessageType::GET_LEADERBOARD_REWARDS});
}

UnsentRequest ClaimLeaderboardRewards(const std::string& uniqueId, const std::string& chapterId, int difficulty, MessageCallback callback)
{
    return Post("lk_modular_pve/claim_rewards/", {{"unique_id", uniqueId}, {"chapter_id", chapterId}, {"difficulty", difficulty}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::CLAIM_LEADERBOARD_REWARDS});
}

UnsentRequest AutoClearR46(const std::string& uniqueId, int difficulty, const std::string& chapterId, const std::string& questId,
    const std::string& ticketName, MessageCallback callback)
{
    return Post("lk_modular_pve/auto_clear/",
        {{"unique_id", uniqueId}, {"difficulty", difficulty}, {"chapter_id", chapterId}, {"quest_id", questId}, {"ticket", ticketName}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::AUTO_CLEAR_R46});
}

UnsentRequest StartMatchR46(const std::string&, const std::string&, int, MessageCallback callback)
{
    return Post("lk_modular_pve/start_match/", {}, std::move(callback));
}

UnsentRequest StartMatchR46(const MatchStart& match, MessageCallback callback)
{
    return Post("lk_modular_pve/start_match/",
        {{"unique_id", CurrentBook()}, {"chapter_id", match.leagueId}, {"quest_id", match.questId}, {"difficulty", match.difficulty},
            {"wrestler_ids", TrainersOf(match.wrestlerIds)}, {"league_id", match.leagueId},
            {"consumable_ids", JsonText(match.consumableIds), !match.consumableIds.empty()}},
        std::move(callback));
}

UnsentRequest EndMatchR46(const MatchEnd& match, MessageCallback callback, int battleScore, const Value& rewardBoosts)
{
    PayloadFields fields = {{"score", battleScore}, {"unique_id", CurrentBook()}, {"chapter_id", match.leagueId},
        {"wrestler_ids", JsonText(match.wrestlerIds)}, {"damage_list", JsonText(match.damage)}, {"quest_id", match.questId}};
    AddOutcome(fields, match);
    fields.push_back({"reward_boost_properties", JsonText(rewardBoosts), !rewardBoosts.IsNull()});
    return Post("lk_modular_pve/end_match/", fields, std::move(callback), {.unsignedFields = {{"alt_slot", match.loadout}}});
}

UnsentRequest CheckForceQuitOnBattleR46(const std::string& uniqueId, const std::string& chapterId, int difficulty, MessageCallback callback)
{
    return Post("lk_modular_pve/check_force_quit/", {{"unique_id", uniqueId}, {"chapter_id", chapterId}, {"difficulty", difficulty}},
        std::move(callback));
}

UnsentRequest CheatUnlockPve(const std::string& book, const std::string& difficulty, const std::string& chapter, const std::string& quest,
    int stars, MessageCallback callback)
{
    return Post("pve/unlock_pve/",
        {{"book", book.empty() ? Value() : Value(book)}, {"difficulty", difficulty, !difficulty.empty()},
            {"league", chapter, !chapter.empty()}, {"quest", quest, !quest.empty()}, {"stars", stars}},
        std::move(callback), {.answer = ICMPMessageType::CHEAT_UNLOCK_PVE});
}

}
