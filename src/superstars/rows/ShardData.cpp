/*
 * Supplies the texts for shards; only FullName depends on the group, giving its name and title
 * joined by " - ".
 */
#include "superstars/rows/ShardData.h"
#include "core/ZQXLocalization.h"
#include "superstars/rows/SSGroupData.h"

std::string ShardData::Name() const { return ZQXLocalization::Get("!!R29_SUPERSTAR_SHARDS"); }
std::string ShardData::Description() const { return ZQXLocalization::Get("!!R29_SHARD_DESCRIPTION"); }
std::string ShardData::FullName(const SSGroupData& group) { return group.Name() + " - " + group.Title(); }
