#pragma once
#include "superstars/rows/ShardData.h"

class RewardEntry;

// How many shards of a group the player has, and how many recruit it. Those of owned superstars are their SS_TP_Pool;
// all others are kept here.
class ShardDataManager {
public:
    // The server's counts by shard id. Before this, no shard id has a group.
    static void LoadFromDic(const Value& amounts);

    static int GetShardAmount(const SSGroupData& group);
    static int GetShardAmount(std::string_view shardID);
    static void SetShardAmount(const SSGroupData& group, int amount);
    static bool IsAlreadyGotShard();
    static int GetAmountOfShardToFuseOrRecruit(const SSGroupData& group); // 0: never to be had by shards
    static int GetAmountOfShardToFuseOrRecruit(std::string_view shardID);

    // None for an unknown id.
    static Ptr<ShardData> GetShardData(std::string_view shardID);
    static Ptr<SSGroupData> GetSSGroupByShardId(std::string_view shardID);
    // The player's superstar, or none.
    static Ptr<WrestlerItem> GetWrestlerItemByShardID(std::string_view shardID);
    static Ptr<WrestlerItem> GetWrestlerItemBySSGroupID(const SSGroupData& group);

    // The long form of the id of a group, superstar, shard or poster, for the reports.
    static std::string GetLongKey(std::string_view id);
    static void OnClickShard(const RewardEntry& reward);
};
