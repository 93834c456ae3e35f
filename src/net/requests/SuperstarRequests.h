/*
 * Declares the requests that level, evolve, recruit, fuse, heal and equip superstars. The
 * definitions spell the return type as Ptr<TFServerOp>, so UnsentRequest has to stay another name
 * for that type or the two no longer match. The callback comes last and may be left out, except in
 * EvoWrestler, where the optional shards follow it: giving shards means writing the callback too,
 * as in EvoWrestler(id, nullptr, shards). Some requests share an answer, so a handler for one of
 * those messages has to cover more than one call.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Superstars: levels, evolution, moves, trainers, skins, healing.
namespace Multiplayer {
// answered by LEVEL_UP_WRESTLER
UnsentRequest LevelUpWrestler(const std::string& wrestlerId, bool maxLevel, int levels, MessageCallback callback = nullptr);
// answered by EVO_WRESTLER
UnsentRequest EvoWrestler(const std::string& wrestlerId, MessageCallback callback = nullptr, const Value& shards = {});
UnsentRequest RecruitWrestler(const std::string& posterId, MessageCallback callback = nullptr);    // answered by RECRUIT_WRESTLER
UnsentRequest FuseWrestler(const std::string& posterId, MessageCallback callback = nullptr);       // answered by FUSE_WRESTLER
// Takes a group id, not the poster id of RecruitWrestler. The answer has the same name for both,
// so that name alone does not tell a handler which of the two was asked.
UnsentRequest ShardRecruitingSS(const std::string& ssGroupId, MessageCallback callback = nullptr); // answered by RECRUIT_WRESTLER
UnsentRequest ShardFusingUpSS(const std::string& ssGroupId, MessageCallback callback = nullptr);   // answered by FUSE_WRESTLER
// answered by HOLLOW_STAR_FILL
UnsentRequest HSF_FillUp(const std::string& wrestlerId, const std::string& numberFill, MessageCallback callback = nullptr);
// answered by UPGRADE_MOVE
UnsentRequest WrestlerUpgradeMove(
    const std::string& wrestlerId, const std::string& moveId, int colorTP, int ssTP, int currLevel, MessageCallback callback = nullptr);
UnsentRequest WrestlerAssignActiveMoves(
    const std::string& wrestlerId, const List<std::string>& moveIds, MessageCallback callback = nullptr);
UnsentRequest HealWrestler(const std::string& wrestlerId, MessageCallback callback = nullptr);    // answered by HEAL_WRESTLER
// Takes no amount, just like HealWrestler; the two differ only in the path they post to.
// HealWrestlerListMax takes a list and has an answer of its own.
UnsentRequest HealWrestlerMax(const std::string& wrestlerId, MessageCallback callback = nullptr); // answered by HEAL_WRESTLER
// answered by HEAL_WRESTLER_BATCH
UnsentRequest HealWrestlerListMax(const List<std::string>& wrestlerIds, MessageCallback callback = nullptr);
UnsentRequest GetPIPCount(MessageCallback callback = nullptr);
// answered by HEAL_REQUEST_SENT
UnsentRequest SendHealRequest(
    int wrestlerUId, const std::string& wrestlerId, uint32_t timeSubmission, uint32_t timeExpire, MessageCallback callback = nullptr);
// answered by ACCEPT_HEAL_SENT
UnsentRequest AcceptHealRequest(const std::string& otherPlayerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
// The caller builds the whole set of changes; it is turned into JSON text with no look at its
// shape.
UnsentRequest UpdateTrainers(const Value& changes, MessageCallback callback = nullptr);
UnsentRequest UpdateEntourage(const Value& changes, MessageCallback callback = nullptr);
// answered by UPDATE_ENTOURAGE
UnsentRequest UpdateEntourageR45(const std::string& ssId, const List<std::string>& trainerIds, MessageCallback callback = nullptr);
// answered by REMOVE_TRAINEE
UnsentRequest RemoveTraineeR45(const std::string& ssId, const List<std::string>& listTrainee, MessageCallback callback = nullptr);
UnsentRequest GetMentorStats(MessageCallback callback = nullptr); // answered by GET_MENTOR_STATS
UnsentRequest EquipBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
UnsentRequest UpgradeBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
// answered by SET_SKIN
UnsentRequest SetSkin(const std::string& superstarId, const std::string& skinId, MessageCallback callback = nullptr);
UnsentRequest UseConsumable(const std::string& consumableId, MessageCallback callback = nullptr); // answered by USE_CONSUMABLE
// Takes no ids, so the request cannot be limited to one superstar group; CheatAddShard takes a
// list of groups.
UnsentRequest ResetAllShards(MessageCallback callback = nullptr);

// For developers
UnsentRequest CheatAddShard(int value, const List<std::string>& listGroupId, MessageCallback callback = nullptr);
}
