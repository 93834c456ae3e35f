#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

// A superstar whose shards can be turned into those of another one.
struct ShardConversionWrestlerTileData : Shared {
    Ptr<WrestlerItem> wrestler;
    bool isSelected = true;
    int shardPicked = 0;
    int owned = 0;
    int rate = 0; // so many of its shards make one; 0: they are worth nothing
};

// How many shards of which superstars are turned into those of one. It counts in exact parts of a shard.
class ShardPicks {
public:
    using Source = Ptr<ShardConversionWrestlerTileData>;

    // In the order in which they are used up. Those that were there before keep what the player has chosen.
    void SetSources(List<Source> sources);
    const List<Source>& Sources() const { return m_sources; }

    int WholeShards() const { return int(m_picked / m_unit); } // that the picks make
    double Shards() const { return double(m_picked) / double(m_unit); }
    bool CanMake(int shards) const { return Possible() >= shards * m_unit; } // from all that are selected
    bool HasSelected() const { return Possible() > 0; }
    bool IsEmpty() const { return m_picked == 0; }

    // Whether anything has changed.
    bool IncreaseTo(int shards);
    bool DecreaseTo(int shards); // never below it
    void Clear();
    void Toggle(ShardConversionWrestlerTileData& source); // its picks go back
    void SelectAll(bool selected);

    Map<std::string, int> ByID() const;
    Map<Ptr<WrestlerItem>, int> BySuperstar() const;

private:
    int64_t Worth(const ShardConversionWrestlerTileData& source) const
    {
        return source.rate > 0 ? m_unit / source.rate : 0;
    } // of one shard
    int64_t Possible() const;
    void Count();

    List<Source> m_sources;
    int64_t m_unit = 1; // parts of a shard: every rate divides it
    int64_t m_picked = 0;
};
