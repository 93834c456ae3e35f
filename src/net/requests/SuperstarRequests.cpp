/*
 * Turns each superstar action into a single Post call, made of a path, a braced list of named
 * fields and the callback, and returns what Post gives back. Lists and Value arguments go through
 * JsonText and travel as one field. The callback is taken by value and moved on, so it must not be
 * used after that. The field names are plain strings that the compiler cannot check against the
 * parameters, and several differ from them. No state is kept between calls, and ids, amounts and
 * levels are passed on without a check.
 */
#include "net/requests/SuperstarRequests.h"

#include "net/RequestBuilder.h"

namespace Multiplayer {

Ptr<TFServerOp> LevelUpWrestler(const std::string& wrestlerId, bool maxLevel, int levels, MessageCallback callback)
{
    // levels goes out even when maxLevel is true, so (id, true, 3) carries both max_level true and
    // multi_levels 3; nothing here picks one over the other.
    return Post("lk_superstars/superstar/level_up/", {{"wrestler_id", wrestlerId}, {"max_level", maxLevel}, {"multi_levels", levels}},
        std::move(callback));
}

Ptr<TFServerOp> EvoWrestler(const std::string& wrestlerId, MessageCallback callback, const Value& shards)
{
    // The third value of the shards entry is a condition: it holds only for a map with at least
    // one entry, so a map of two shards gives true and an empty map or a list gives false.
    // JsonText runs in either case.
    return Post("lk_superstars/superstar/evo/",
        {{"wrestler_id", wrestlerId}, {"shards", JsonText(shards), shards.IsMap() && shards.size() > 0}}, std::move(callback));
}

Ptr<TFServerOp> RecruitWrestler(const std::string& posterId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/recruit/", {{"poster_id", posterId}}, std::move(callback));
}

Ptr<TFServerOp> FuseWrestler(const std::string& posterId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/fuse/", {{"poster_id", posterId}}, std::move(callback));
}

Ptr<TFServerOp> ShardRecruitingSS(const std::string& ssGroupId, MessageCallback callback)
{
    // Names a superstar group where RecruitWrestler names a poster; ShardFusingUpSS differs from
    // FuseWrestler in the same way.
    return Post("lk_superstars/superstar/shard/recruit/", {{"ss_group_id", ssGroupId}}, std::move(callback));
}

Ptr<TFServerOp> ShardFusingUpSS(const std::string& ssGroupId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/shard/fuse/", {{"ss_group_id", ssGroupId}}, std::move(callback));
}

Ptr<TFServerOp> HSF_FillUp(const std::string& wrestlerId, const std::string& numberFill, MessageCallback callback)
{
    // numberFill is already text and goes out as given, so a caller with a number has to turn it
    // into a string first.
    return Post(
        "lk_superstars/superstar/hollow/fill/", {{"wrestler_id", wrestlerId}, {"num_hollow_to_fill", numberFill}}, std::move(callback));
}

Ptr<TFServerOp> WrestlerUpgradeMove(
    const std::string& wrestlerId, const std::string& moveId, int colorTP, int ssTP, int currLevel, MessageCallback callback)
{
    return Post("lk_superstars/superstar/upgrade_move/",
        {{"wrestler_id", wrestlerId}, {"move_id", moveId}, {"color_tp_amount", colorTP}, {"ss_tp_amount", ssTP}, {"curr_level", currLevel}},
        std::move(callback));
}

Ptr<TFServerOp> WrestlerAssignActiveMoves(const std::string& wrestlerId, const List<std::string>& moveIds, MessageCallback callback)
{
    // The field has no condition, unlike the shards of EvoWrestler, so an empty list of moves is
    // posted too.
    return Post("lk_superstars/superstar/assign_active_moves/", {{"wrestler_id", wrestlerId}, {"move_ids", JsonText(moveIds)}},
        std::move(callback));
}

Ptr<TFServerOp> HealWrestler(const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_superstars/r9/superstar/heal/", {{"wrestler_id", wrestlerId}}, std::move(callback));
}

Ptr<TFServerOp> HealWrestlerMax(const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_superstars/r9/superstar/heal_max/", {{"wrestler_id", wrestlerId}}, std::move(callback));
}

Ptr<TFServerOp> HealWrestlerListMax(const List<std::string>& wrestlerIds, MessageCallback callback)
{
    // All the ids go out in one request, so there is one callback for the whole batch and not one
    // per wrestler.
    return Post("lk_superstars/r9/superstar/heal_max_batch/", {{"wrestler_ids", JsonText(wrestlerIds)}}, std::move(callback));
}

Ptr<TFServerOp> GetPIPCount(MessageCallback callback) { return Post("lk_healtask/get_pip_count/", {}, std::move(callback)); }

Ptr<TFServerOp> SendHealRequest(
    int wrestlerUId, const std::string& wrestlerId, uint32_t timeSubmission, uint32_t timeExpire, MessageCallback callback)
{
    // These keys are spelled wrestlerId, not wrestler_id as in the requests above;
    // AcceptHealRequest follows the same spelling.
    return Post("lk_healtask/request_heal/",
        {{"wrestlerUId", wrestlerUId}, {"wrestlerId", wrestlerId}, {"timeSubmission", timeSubmission}, {"timeExpire", timeExpire}},
        std::move(callback));
}

Ptr<TFServerOp> AcceptHealRequest(const std::string& otherPlayerId, const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_healtask/accept_heal_request/", {{"otherPlayerId", otherPlayerId}, {"wrestlerId", wrestlerId}}, std::move(callback));
}

Ptr<TFServerOp> UpdateTrainers(const Value& changes, MessageCallback callback)
{
    return Post("lk_superstars/superstar/update_trainers/", {{"changes", JsonText(changes)}}, std::move(callback));
}

Ptr<TFServerOp> UpdateEntourage(const Value& changes, MessageCallback callback)
{
    return Post("lk_superstars/superstar/update_entourage/", {{"changes", JsonText(changes)}}, std::move(callback));
}

Ptr<TFServerOp> UpdateEntourageR45(const std::string& ssId, const List<std::string>& trainerIds, MessageCallback callback)
{
    return Post(
        "lk_superstars/superstar/r45/update_entourage/", {{"ss_id", ssId}, {"trainer_ids", JsonText(trainerIds)}}, std::move(callback));
}

Ptr<TFServerOp> RemoveTraineeR45(const std::string& ssId, const List<std::string>& listTrainee, MessageCallback callback)
{
    return Post("lk_superstars/superstar/remove_trainees/", {{"ss_id", ssId}, {"trainee_ids", JsonText(listTrainee)}}, std::move(callback));
}

Ptr<TFServerOp> GetMentorStats(MessageCallback callback)
{
    return Post("lk_superstars/superstar/get_mentor_stats/", {}, std::move(callback));
}

Ptr<TFServerOp> EquipBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback)
{
    // The wrestler's id is called ss_id here, not wrestler_id, and comes second, after the boss
    // breaker.
    return Post("lk_superstars/superstar/equip_boss_breaker/", {{"bb_id", bossBreakerId}, {"ss_id", wrestlerId}}, std::move(callback));
}

Ptr<TFServerOp> UpgradeBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/upgrade_boss_breaker/", {{"bb_id", bossBreakerId}, {"ss_id", wrestlerId}}, std::move(callback));
}

Ptr<TFServerOp> SetSkin(const std::string& superstarId, const std::string& skinId, MessageCallback callback)
{
    return Post("lk_skins/set_skin/", {{"superstar_id", superstarId}, {"skin_id", skinId}}, std::move(callback));
}

Ptr<TFServerOp> UseConsumable(const std::string& consumableId, MessageCallback callback)
{
    return Post("lk_consumables/use_consumable/", {{"consumable_id", consumableId}}, std::move(callback));
}

Ptr<TFServerOp> ResetAllShards(MessageCallback callback)
{
    return Post("lk_superstars/superstar/shard/debug_reset_all_shards/", {}, std::move(callback));
}

Ptr<TFServerOp> CheatAddShard(int value, const List<std::string>& listGroupId, MessageCallback callback)
{
    // One value goes out as amount, next to the whole list of groups.
    return Post("lk_superstars/superstar/shard/debug_add_shards/", {{"ss_group_ids", JsonText(listGroupId)}, {"amount", value}},
        std::move(callback));
}

}
