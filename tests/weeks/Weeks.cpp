// Usage: weeks DAYS MATCHES SEED    one person, a line of JSON for each day, for each match on the road, and for what brought or took each
//                                   item. With -1 matches he fights once a day, and trains six favourites alone.
//        weeks first HABIT SEED     what a newcomer loses of his first twelve matches; habits are 0, 1 and 2 as in Regular.h
// tools/weeks makes tables of many.
#include "engine/core/Json.h"
#include "tests/weeks/Regular.h"

#include <cstdio>
#include <cstdlib>
#include <string_view>

int main(int count, char** arguments)
{
    if (count != 4) return std::fputs("Usage: weeks DAYS MATCHES SEED, or weeks first HABIT SEED\n", stderr), 2;
    const SampleContent content;
    const int second = std::atoi(arguments[2]), seed = std::atoi(arguments[3]);
    if (std::string_view(arguments[1]) == "first") {
        std::puts(Json::Write(Regular(content, 12, seed).PlayFirstMatches(12, Regular::Habit(second))).c_str());
        return 0;
    }
    Regular regular(content, std::abs(second), seed, /*hasFavourites=*/second < 0);
    for (int day = 1; day <= std::atoi(arguments[1]); ++day) std::puts(Json::Write(regular.PlayDay(day)).c_str());
    for (const Value& fight : regular.fights) std::puts(Json::Write(fight).c_str());
    for (const auto& [item, paths] : regular.changes)
        for (const auto& [path, amount] : paths)
            std::puts(Json::Write(ValueMap{{"item", item}, {"path", path}, {"change", amount}}).c_str());
}
