#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Superstars: levels, evolution, moves, trainers, skins, healing.
namespace Multiplayer {
// answered by LEVEL_UP_WRESTLER
Ptr<TFServerOp> LevelUpWrestler(const std::string& wrestlerId, bool maxLevel, int levels, MessageCallback callback = nullptr);
// answered by EVO_WRESTLER
Ptr<TFServerOp> EvoWrestler(const std::string& wrestlerId, MessageCallback callback = nullptr, const Value& shards = {});
Ptr<TFServerOp> RecruitWrestler(const std::string& posterId, MessageCallback callback = nullptr);    // answered by RECRUIT_WRESTLER
Ptr<TFServerOp> FuseWrestler(const std::string& posterId, MessageCallback callback = nullptr);       // answered by FUSE_WRESTLER
Ptr<TFServerOp> ShardRecruitingSS(const std::string& ssGroupId, MessageCallback callback = nullptr); // answered by RECRUIT_WRESTLER
Ptr<TFServerOp> ShardFusingUpSS(const std::string& ssGroupId, MessageCallback callback = nullptr);   // answered by FUSE_WRESTLER
// answered by HOLLOW_STAR_FILL
Ptr<TFServerOp> HSF_FillUp(const std::string& wrestlerId, const std::string& numberFill, MessageCallback callback = nullptr);
// answered by UPGRADE_MOVE
Ptr<TFServerOp> WrestlerUpgradeMove(
    const std::string& wrestlerId, const std::string& moveId, int colorTP, int ssTP, int currLevel, MessageCallback callback = nullptr);
Ptr<TFServerOp> WrestlerAssignActiveMoves(
    const std::string& wrestlerId, const List<std::string>& moveIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> HealWrestler(const std::string& wrestlerId, MessageCallback callback = nullptr);    // answered by HEAL_WRESTLER
Ptr<TFServerOp> HealWrestlerMax(const std::string& wrestlerId, MessageCallback callback = nullptr); // answered by HEAL_WRESTLER
// answered by HEAL_WRESTLER_BATCH
Ptr<TFServerOp> HealWrestlerListMax(const List<std::string>& wrestlerIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPIPCount(MessageCallback callback = nullptr);
// answered by HEAL_REQUEST_SENT
Ptr<TFServerOp> SendHealRequest(
    int wrestlerUId, const std::string& wrestlerId, uint32_t timeSubmission, uint32_t timeExpire, MessageCallback callback = nullptr);
// answered by ACCEPT_HEAL_SENT
Ptr<TFServerOp> AcceptHealRequest(const std::string& otherPlayerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
Ptr<TFServerOp> UpdateTrainers(const Value& changes, MessageCallback callback = nullptr);
Ptr<TFServerOp> UpdateEntourage(const Value& changes, MessageCallback callback = nullptr);
// answered by UPDATE_ENTOURAGE
Ptr<TFServerOp> UpdateEntourageR45(const std::string& ssId, const List<std::string>& trainerIds, MessageCallback callback = nullptr);
// answered by REMOVE_TRAINEE
Ptr<TFServerOp> RemoveTraineeR45(const std::string& ssId, const List<std::string>& listTrainee, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetMentorStats(MessageCallback callback = nullptr); // answered by GET_MENTOR_STATS
Ptr<TFServerOp> EquipBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
Ptr<TFServerOp> UpgradeBossBreaker(const std::string& bossBreakerId, const std::string& wrestlerId, MessageCallback callback = nullptr);
// answered by SET_SKIN
Ptr<TFServerOp> SetSkin(const std::string& superstarId, const std::string& skinId, MessageCallback callback = nullptr);
Ptr<TFServerOp> UseConsumable(const std::string& consumableId, MessageCallback callback = nullptr); // answered by USE_CONSUMABLE
Ptr<TFServerOp> ResetAllShards(MessageCallback callback = nullptr);

// For developers
Ptr<TFServerOp> CheatAddShard(int value, const List<std::string>& listGroupId, MessageCallback callback = nullptr);
}
