/*
 * Draws a place by weight and rolls named chances, where a forced name wins once.
 */
#include "localserver/battle/Dice.h"

#include <algorithm>
#include <numeric>

namespace BattleServer {

int Die::Pick(const std::vector<int>& weights)
{
    // With weights 2, 3 and 5, a 4 becomes 2, then -1, which picks place 1.
    int left = Below(std::accumulate(weights.begin(), weights.end(), 0));
    for (size_t place = 0; place < weights.size(); ++place)
        if ((left -= weights[place]) < 0) return int(place);
    return 0;
}

bool Dice::Chance(std::string_view name, double percent)
{
    constexpr int kSteps = 10000;
    const bool isLucky = fight.Below(kSteps) < percent / 100 * kSteps; // rolled in any case: what is forced changes nothing behind it
    const auto wanted = std::find(forced.begin(), forced.end(), name);
    if (wanted == forced.end()) return isLucky;
    // One entry goes, so a name listed twice wins twice.
    forced.erase(wanted);
    return true;
}

} // namespace BattleServer
