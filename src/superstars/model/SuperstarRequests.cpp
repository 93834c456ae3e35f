/*
 * Each function here packs its arguments into named fields and passes them, with a server path, to
 * Post, whose UnsentRequest it returns. The callback is taken by value and moved on, so that one
 * call uses it up. Lists and Values go through JsonText first and so fill a single field each.
 * Nothing is checked on the way: an empty id or a negative count reaches Post as given. Requests
 * marked isPurchase also name the ICMPMessageType of their answer.
 */
#include "superstars/model/SuperstarRequests.h"

#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

// The number of levels travels in multi_levels, while max_level is fixed at false. Asking for 3
// levels gives multi_levels 3 and max_level false, and no value of levels turns max_level on.
UnsentRequest LevelUpWrestler(const std::string& wrestlerId, int levels, MessageCallback callback)
{
    return Post("lk_superstars/superstar/level_up/", {{"wrestler_id", wrestlerId}, {"max_level", false}, {"multi_levels", levels}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::LEVEL_UP_WRESTLER});
}

UnsentRequest EvoWrestler(const std::string& wrestlerId, MessageCallback callback, const Value& shards)
{
    // The third member of the shards field is true only for a map with at least one entry; an
    // empty map or another kind of Value gives false. The map test stands first so that size() is
    // asked of maps alone. JsonText runs in either case.
    return Post("lk_superstars/superstar/evo/",
        {{"wrestler_id", wrestlerId}, {"shards", JsonText(shards), shards.IsMap() && shards.size() > 0}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::EVO_WRESTLER});
}

UnsentRequest RecruitWrestler(const std::string& posterId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/recruit/", {{"poster_id", posterId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::RECRUIT_WRESTLER});
}

UnsentRequest FuseWrestler(const std::string& posterId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/fuse/", {{"poster_id", posterId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::FUSE_WRESTLER});
}

// Names the same answer type as RecruitWrestler, though the path and the id differ: a group id
// here, a poster id there. Code that looks at the answer type alone cannot tell the two apart.
UnsentRequest ShardRecruitingSS(const std::string& ssGroupId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/shard/recruit/", {{"ss_group_id", ssGroupId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::RECRUIT_WRESTLER});
}

// Shares FUSE_WRESTLER with FuseWrestler in the same way, so a change to the handling of that
// answer touches both.
UnsentRequest ShardFusingUpSS(const std::string& ssGroupId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/shard/fuse/", {{"ss_group_id", ssGroupId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::FUSE_WRESTLER});
}

// The count is already text and is passed on unparsed, unlike the int counts elsewhere here. A
// caller who holds a number must format it first.
UnsentRequest HSF_FillUp(const std::string& wrestlerId, const std::string& numberFill, MessageCallback callback)
{
    return Post("lk_superstars/superstar/hollow/fill/", {{"wrestler_id", wrestlerId}, {"num_hollow_to_fill", numberFill}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::HOLLOW_STAR_FILL});
}

// Three ints stand side by side, so a swapped pair still compiles; keep to the order colorTP,
// ssTP, currLevel.
UnsentRequest WrestlerUpgradeMove(
    const std::string& wrestlerId, const std::string& moveId, int colorTP, int ssTP, int currLevel, MessageCallback callback)
{
    return Post("lk_superstars/superstar/upgrade_move/",
        {{"wrestler_id", wrestlerId}, {"move_id", moveId}, {"color_tp_amount", colorTP}, {"ss_tp_amount", ssTP}, {"curr_level", currLevel}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::UPGRADE_MOVE});
}

UnsentRequest WrestlerAssignActiveMoves(const std::string& wrestlerId, const List<std::string>& moveIds, MessageCallback callback)
{
    return Post("lk_superstars/superstar/assign_active_moves/", {{"wrestler_id", wrestlerId}, {"move_ids", JsonText(moveIds)}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::ASSIGN_MOVES});
}

UnsentRequest HealWrestler(const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_superstars/r9/superstar/heal/", {{"wrestler_id", wrestlerId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::HEAL_WRESTLER});
}

// Differs from HealWrestler in the path alone: the field and the answer type are the same.
UnsentRequest HealWrestlerMax(const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_superstars/r9/superstar/heal_max/", {{"wrestler_id", wrestlerId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::HEAL_WRESTLER});
}

// The batch has an answer type of its own, which keeps it apart from the two single heals.
UnsentRequest HealWrestlerListMax(const List<std::string>& wrestlerIds, MessageCallback callback)
{
    return Post("lk_superstars/r9/superstar/heal_max_batch/", {{"wrestler_ids", JsonText(wrestlerIds)}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::HEAL_WRESTLER_BATCH});
}

// No options are given, so Post's defaults apply and no answer type is named.
UnsentRequest GetPIPCount(MessageCallback callback) { return Post("lk_healtask/get_pip_count/", {}, std::move(callback)); }

// The field names of the two heal-task requests below are in camel case, unlike the snake case of
// the superstar paths. They are part of the message, so they must not be restyled on this side
// alone.
UnsentRequest SendHealRequest(
    int wrestlerUId, const std::string& wrestlerId, uint32_t timeSubmission, uint32_t timeExpire, MessageCallback callback)
{
    return Post("lk_healtask/request_heal/",
        {{"wrestlerUId", wrestlerUId}, {"wrestlerId", wrestlerId}, {"timeSubmission", timeSubmission}, {"timeExpire", timeExpire}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::HEAL_REQUEST_SENT});
}

UnsentRequest AcceptHealRequest(const std::string& otherPlayerId, const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_healtask/accept_heal_request/", {{"otherPlayerId", otherPlayerId}, {"wrestlerId", wrestlerId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::ACCEPT_HEAL_SENT});
}

UnsentRequest UpdateTrainers(const Value& changes, MessageCallback callback)
{
    return Post("lk_superstars/superstar/update_trainers/", {{"changes", JsonText(changes)}}, std::move(callback));
}

UnsentRequest UpdateEntourage(const Value& changes, MessageCallback callback)
{
    return Post("lk_superstars/superstar/update_entourage/", {{"changes", JsonText(changes)}}, std::move(callback));
}

// Names one superstar and its list of trainers, where UpdateEntourage passes on a change set whose
// shape is left to the caller.
UnsentRequest UpdateEntourageR45(const std::string& ssId, const List<std::string>& trainerIds, MessageCallback callback)
{
    return Post("lk_superstars/superstar/r45/update_entourage/", {{"ss_id", ssId}, {"trainer_ids", JsonText(trainerIds)}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::UPDATE_ENTOURAGE});
}

UnsentRequest RemoveTraineeR45(const std::string& ssId, const List<std::string>& listTrainee, MessageCallback callback)
{
    return Post("lk_superstars/superstar/remove_trainees/", {{"ss_id", ssId}, {"trainee_ids", JsonText(listTrainee)}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::REMOVE_TRAINEE});
}

// The one request here that names an answer type without being marked as a purchase.
UnsentRequest GetMentorStats(MessageCallback callback)
{
    return Post("lk_superstars/superstar/get_mentor_stats/", {}, std::move(callback), {.answer = ICMPMessageType::GET_MENTOR_STATS});
}

// The superstar's id goes out as "ss_id", not "wrestler_id". Both parameters are strings, so
// swapping them would compile and mix up the fields.
UnsentRequest EquipBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/equip_boss_breaker/", {{"bb_id", bossBreakerId}, {"ss_id", wrestlerId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::EQUIP_BOSS_BREAKER});
}

UnsentRequest UpgradeBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/upgrade_boss_breaker/", {{"bb_id", bossBreakerId}, {"ss_id", wrestlerId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::UPGRADE_BOSS_BREAKER});
}

UnsentRequest SetSkin(const std::string& superstarId, const std::string& skinId, MessageCallback callback)
{
    return Post("lk_skins/set_skin/", {{"superstar_id", superstarId}, {"skin_id", skinId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::SET_SKIN});
}

UnsentRequest UseConsumable(const std::string& consumableId, MessageCallback callback)
{
    return Post("lk_consumables/use_consumable/", {{"consumable_id", consumableId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::USE_CONSUMABLE});
}

UnsentRequest ResetAllShards(MessageCallback callback)
{
    return Post("lk_superstars/superstar/shard/debug_reset_all_shards/", {}, std::move(callback));
}

// One amount is sent for the whole list of groups; different amounts need separate calls.
UnsentRequest CheatAddShard(int value, const List<std::string>& listGroupId, MessageCallback callback)
{
    return Post("lk_superstars/superstar/shard/debug_add_shards/", {{"ss_group_ids", JsonText(listGroupId)}, {"amount", value}},
        std::move(callback));
}

}
