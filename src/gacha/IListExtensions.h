#pragma once
#include "gacha/RewardItem.h"

namespace IListExtensions {

// As summaries show them: superstars, skins, training points, tokens, currencies, shards, runes, belts; each the best first.
// Anything else is left out.
List<RewardItem> GetSortedListRewardItems(const List<RewardItem>& items);

// Rows of so many; the last one takes what is left.
template <class T>
List<List<T>> SplitList(const List<T>& items, int size)
{
    List<List<T>> rows;
    if (size < 1) return rows;
    for (const T& item : items) {
        if (rows.empty() || rows.back().Count() == size) rows.emplace_back();
        rows.back().Add(item);
    }
    return rows;
}

} // namespace IListExtensions
