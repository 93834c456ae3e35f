#include "gacha/ShardSteps.h"

std::array<int, 5> ShardSteps(int balance, int gained)
{
    std::array<int, 5> steps{};
    const int step = gained < int(steps.size()) ? 1 : gained / int(steps.size());
    int shown = balance - gained;
    for (int& next : steps) next = shown = shown + 2 * step > balance ? balance : shown + step;
    steps.back() = balance;
    return steps;
}
