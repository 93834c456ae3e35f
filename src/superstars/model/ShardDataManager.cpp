/*
 * Answers how many shards the player has of a group, from the owned superstar if there is one and
 * from a pool per shard id otherwise. LoadFromDic creates the pools, and lookups from a shard id
 * to its group go through them, so it has to run first. The items that show a shard are built
 * separately from the poster table, on first demand. All of this is static state, dropped together
 * on a reload.
 */
#include "superstars/model/ShardDataManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Log.h"
#include "engine/core/Reset.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

namespace {

constexpr std::string_view kShardPrefix = "Shard_", kPosterPrefix = "Poster_", kSuperstarPrefix = "SS_";

// Holding the group beside the amount lets the pools serve as the index from shard id to group, so
// a group without shards needs an entry too.
struct Pool {
    Ptr<SSGroupData> group;
    int amount = 0;
};
Map<std::string, Pool> s_pools; // by shard id
Map<std::string, Ptr<ShardData>> s_items;
// Compared with the table's present count to tell whether the items must be made again.
int s_posterCount = 0; // when the items were made

// A reload may bring other tables and another player.
const OnReload reset([] {
    s_pools.clear();
    s_items.clear();
    s_posterCount = 0;
});

// Shards look like the first poster of their group: that of "SS_1011B" stands for "Shard_101".
void MakeItems()
{
    constexpr size_t kRungLength = 2;
    s_items.clear();
    s_posterCount = PosterDataManager::Instance().GetDataCount();
    for (const Ptr<PosterData>& poster : PosterDataManager::Instance().GetDatabase()) {
        std::string_view superstar = poster->WrestlerID();
        // Something must remain between the prefix and the two characters cut from the end:
        // "SS_1B" has only 5 characters and is skipped.
        if (!superstar.starts_with(kSuperstarPrefix) || superstar.size() <= kSuperstarPrefix.size() + kRungLength) continue;
        superstar.remove_prefix(kSuperstarPrefix.size());
        superstar.remove_suffix(kRungLength);
        const std::string id = std::string(kShardPrefix).append(superstar);
        // The first usable poster in table order wins. One without a superstar does not claim the
        // id, so a later poster of the group still can.
        if (s_items.Contains(id) || !poster->WrestlerToRecruit()) continue;
        s_items.Set(id, New<ShardData>(ShardData{id, poster->PosterTexture(), poster->WrestlerToRecruit()->SSGroup()}));
    }
}

// Marks the group as new once the shards are enough to recruit it. False when they are not.
bool MarkIfRecruitable(const SSGroupData& group)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    // A true result therefore proves that the badge manager exists, which SetShardAmount relies
    // on.
    if (!badges) return false;
    // A temporary item on the group's lowest rung, made only to ask the question. It does not join
    // the roster.
    const WrestlerItem lowest(std::string_view(WrestlerItem::GetLowestWrestlerIDOnSSGroup(group.ID)), 0);
    if (!lowest.Form || !lowest.CanFuseOrRecruitByShard()) return false;
    badges->UpdateNewSSBadge(group.ID);
    return true;
}

} // namespace

void ShardDataManager::LoadFromDic(const Value& amounts)
{
    // Existing pools are kept, so a second load changes only the amounts that it names.
    for (const Ptr<SSGroupData>& group : SSGroupDataManager::Instance().GetDatabase())
        if (const std::string id(group->ShardID()); !s_pools.Contains(id)) s_pools.Set(id, Pool{group});
    // Even an empty answer leaves every group with its pool, and lookups by shard id work.
    if (amounts.IsNull()) return;
    for (const auto& [id, amount] : amounts.Map()) {
        Pool* pool = s_pools.Find(id);
        if (!pool) {
            LogWarning("Shards that no table knows: " + id);
            continue;
        }
        pool->amount = TFUtils::LoadInt(amounts, id, 0);
        if (pool->amount > 0) MarkIfRecruitable(*pool->group);
    }
}

// ---- Counts

int ShardDataManager::GetShardAmount(const SSGroupData& group)
{
    // Once the superstar is owned, whatever the pool still holds no longer counts.
    if (const Ptr<WrestlerItem> owned = GetWrestlerItemBySSGroupID(group)) return owned->SS_TP_Pool;
    const Pool* pool = s_pools.Find(group.ShardID());
    return pool ? pool->amount : 0;
}
int ShardDataManager::GetShardAmount(std::string_view shardID)
{
    const Ptr<SSGroupData> group = GetSSGroupByShardId(shardID);
    return group ? GetShardAmount(*group) : 0;
}

void ShardDataManager::SetShardAmount(const SSGroupData& group, int amount)
{
    if (const Ptr<WrestlerItem> owned = GetWrestlerItemBySSGroupID(group)) {
        owned->SS_TP_Pool = amount;
        return;
    }
    if (Pool* pool = s_pools.Find(group.ShardID())) pool->amount = amount;
    // Loading marks groups without this dispatch; here the roster's badge is told at once.
    if (amount > 0 && MarkIfRecruitable(group)) BadgingSystemManager_R48::Instance()->DispatchRosterBadgeChanged(0);
}

bool ShardDataManager::IsAlreadyGotShard()
{
    // Wide enough that adding many int amounts does not overflow.
    int64_t sum = 0;
    for (const Ptr<WrestlerItem>& owned : PlayerInfoScript::Resources().Wrestlers) sum += owned->SS_TP_Pool;
    for (const auto& [id, pool] : s_pools) sum += pool.amount;
    return sum > 0;
}

int ShardDataManager::GetAmountOfShardToFuseOrRecruit(const SSGroupData& group)
{
    const int target = group.ShardTargetRarity();
    const List<int>& amounts = MiscParams::Instance().ShardAmountToRecruitSS;
    // The target rarity indexes the list directly. With amounts 10, 20 and 40, a target of 2 gives
    // 40, while 3 or -1 gives 0.
    return target >= 0 && target < amounts.Count() ? amounts[size_t(target)] : 0;
}
int ShardDataManager::GetAmountOfShardToFuseOrRecruit(std::string_view shardID)
{
    const Ptr<SSGroupData> group = GetSSGroupByShardId(shardID);
    return group ? GetAmountOfShardToFuseOrRecruit(*group) : 0;
}

// ---- What an id stands for

Ptr<ShardData> ShardDataManager::GetShardData(std::string_view shardID)
{
    // Rebuilding here rather than on load means that the order in which the tables arrive does not
    // matter.
    if (s_posterCount != PosterDataManager::Instance().GetDataCount()) MakeItems();
    return s_items.Get(shardID);
}
Ptr<SSGroupData> ShardDataManager::GetSSGroupByShardId(std::string_view shardID)
{
    const Pool* pool = s_pools.Find(shardID);
    return pool ? pool->group : nullptr;
}
Ptr<WrestlerItem> ShardDataManager::GetWrestlerItemByShardID(std::string_view shardID)
{
    const Ptr<SSGroupData> group = GetSSGroupByShardId(shardID);
    return group ? GetWrestlerItemBySSGroupID(*group) : nullptr;
}
Ptr<WrestlerItem> ShardDataManager::GetWrestlerItemBySSGroupID(const SSGroupData& group)
{
    // Counts can be asked for before there is a player; then nothing is owned.
    return PlayerInfoScript::HasInstance() ? PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group.ID) : nullptr;
}

std::string ShardDataManager::GetLongKey(std::string_view id)
{
    SSGroupMappingSTLDataManager& groups = SSGroupMappingSTLDataManager::Instance();
    WrestlerMappingSTLDataManager& superstars = WrestlerMappingSTLDataManager::Instance();
    // The id passes through the group table first, and its answer through the superstar table.
    const std::string key = superstars.GetLongKey(groups.GetLongKey(id));
    // Shards and posters are named after a group or a superstar, with a prefix of their own.
    auto translate = [&](std::string_view prefix, auto& table) {
        // The tables know owners by their "SS_" ids. "Shard_101" is looked up as "SS_101", and an
        // answer of "SS_Name" would come back as "Shard_Name".
        const std::string owner = table.GetLongKey(std::string(kSuperstarPrefix) + key.substr(prefix.size()));
        // The minimum keeps substr from throwing when the answer is shorter than the prefix.
        return std::string(prefix) + owner.substr(std::min(kSuperstarPrefix.size(), owner.size()));
    };
    if (key.starts_with(kShardPrefix)) return translate(kShardPrefix, groups);
    if (key.starts_with(kPosterPrefix)) return translate(kPosterPrefix, superstars);
    return key;
}

void ShardDataManager::OnClickShard(const RewardEntry& reward) { InventoryModalsScript::ShowShard(reward); }
