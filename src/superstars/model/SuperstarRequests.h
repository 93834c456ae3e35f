/*
 * Declares free functions that each build one server request about superstars and hand it back as
 * an UnsentRequest. The callback may be left out everywhere, in which case nullptr is passed
 * along. Arguments are plain ids, numbers, lists or Values, and many neighbours share a type, so
 * the compiler will not notice when two of them are swapped.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Superstars: levels, evolution, moves, trainers, skins, healing.
namespace Multiplayer {
UnsentRequest LevelUpWrestler(const std::string& wrestlerId, int levels, MessageCallback callback = nullptr);
// The callback comes before shards here, so a caller who passes shards must pass a callback too,
// if only nullptr.
UnsentRequest EvoWrestler(const std::string& wrestlerId, MessageCallback callback = nullptr, const Value& shards = {});
UnsentRequest RecruitWrestler(const std::string& posterId, MessageCallback callback = nullptr);
UnsentRequest FuseWrestler(const std::string& posterId, MessageCallback callback = nullptr);
UnsentRequest ShardRecruitingSS(const std::string& ssGroupId, MessageCallback callback = nullptr);
UnsentRequest ShardFusingUpSS(const std::string& ssGroupId, MessageCallback callback = nullptr);
// numberFill is a number written as text.
UnsentRequest HSF_FillUp(const std::string& wrestlerId, const std::string& numberFill, MessageCallback callback = nullptr);
UnsentRequest WrestlerUpgradeMove(
    const std::string& wrestlerId, const std::string& moveId, int colorTP, int ssTP, int currLevel, MessageCallback callback = nullptr);
UnsentRequest WrestlerAssignActiveMoves(
    const std::string& wrestlerId, const List<std::string>& moveIds, MessageCallback callback = nullptr);
UnsentRequest HealWrestler(const std::string& wrestlerId, MessageCallback callback = nullptr);
UnsentRequest HealWrestlerMax(const std::string& wrestlerId, MessageCallback callback = nullptr);
UnsentRequest HealWrestlerListMax(const List<std::string>& wrestlerIds, MessageCallback callback = nullptr);
UnsentRequest GetPIPCount(MessageCallback callback = nullptr);
// wrestlerUId is a number and wrestlerId a string; they are sent as two separate fields. Both
// times are unsigned, so a negative value would wrap round to a large one.
UnsentRequest SendHealRequest(
    int wrestlerUId, const std::string& wrestlerId, uint32_t timeSubmission, uint32_t timeExpire, MessageCallback callback = nullptr);
UnsentRequest AcceptHealRequest(const std::string& otherPlayerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
// The caller shapes the change set; it is turned into text whole, without a look at its keys.
UnsentRequest UpdateTrainers(const Value& changes, MessageCallback callback = nullptr);
UnsentRequest UpdateEntourage(const Value& changes, MessageCallback callback = nullptr);
UnsentRequest UpdateEntourageR45(const std::string& ssId, const List<std::string>& trainerIds, MessageCallback callback = nullptr);
UnsentRequest RemoveTraineeR45(const std::string& ssId, const List<std::string>& listTrainee, MessageCallback callback = nullptr);
UnsentRequest GetMentorStats(MessageCallback callback = nullptr);
UnsentRequest EquipBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
UnsentRequest UpgradeBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
UnsentRequest SetSkin(const std::string& superstarId, const std::string& skinId, MessageCallback callback = nullptr);
UnsentRequest UseConsumable(const std::string& consumableId, MessageCallback callback = nullptr);
// Uses a debug path, as CheatAddShard below does.
UnsentRequest ResetAllShards(MessageCallback callback = nullptr);

// For developers
UnsentRequest CheatAddShard(int value, const List<std::string>& listGroupId, MessageCallback callback = nullptr);
}
