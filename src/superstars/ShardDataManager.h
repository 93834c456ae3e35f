#pragma once
#include "engine/core/NotBuilt.h"
#include "superstars/Forward.h"

// What makes or evolves the superstars of a group.
class ShardData {
public:
    std::string ID, PosterTexture;
    std::string Name() const { return {}; }
    std::string Description() const { return {}; }
};

// Shards of superstars that the player doesn't own yet; those of owned ones are the superstar's own.
class ShardDataManager {
public:
    static Ptr<ShardData> GetShardData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
    static Ptr<SSGroupData> GetSSGroupByShardId(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
    static int GetAmountOfShardToFuseOrRecruit(const SSGroupData& group)
    {
        NOT_BUILT();
        return 0;
    }
    static int GetShardAmount(std::string_view id)
    {
        NOT_BUILT();
        return 0;
    }
    static void SetShardAmount(const SSGroupData& group, int amount) { NOT_BUILT(); }
    static void LoadFromDic(const Value& amounts) { NOT_BUILT(); }
    static int GetShardAmount(const SSGroupData& group)
    {
        NOT_BUILT();
        return 0;
    }
    static bool IsAlreadyGotShard()
    {
        NOT_BUILT();
        return false;
    }
};
