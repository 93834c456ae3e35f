#pragma once
#include <algorithm>
#include <vector>

// Sorts and keeps the order of equal items. Unlike the standard ones it is safe with a comparer that contradicts itself:
// the result is then in some order, and nothing else happens.
template <class T, class Less = std::less<>>
void StableSort(std::vector<T>& items, Less less = {})
{
    std::vector<T> merged;
    merged.reserve(items.size());
    for (size_t run = 1; run < items.size(); run *= 2) {
        merged.clear();
        for (size_t start = 0; start < items.size(); start += 2 * run) {
            size_t left = start, right = std::min(start + run, items.size());
            const size_t middle = right, end = std::min(start + 2 * run, items.size());
            while (left < middle || right < end) {
                const bool takeRight = left == middle || (right < end && less(items[right], items[left]));
                merged.push_back(std::move(items[takeRight ? right++ : left++]));
            }
        }
        items.swap(merged);
    }
}
