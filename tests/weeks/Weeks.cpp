// Usage: weeks DAYS MATCHES SEED: one person, a line of JSON for each day and for each match on the road. tools/weeks makes tables of many.
#include "engine/core/Json.h"
#include "tests/weeks/Regular.h"

#include <cstdio>
#include <cstdlib>

int main(int count, char** arguments)
{
    if (count != 4) return std::fputs("Usage: weeks DAYS MATCHES SEED\n", stderr), 2;
    const SampleContent content;
    Regular regular(content, std::atoi(arguments[2]), std::atoi(arguments[3]));
    for (int day = 1; day <= std::atoi(arguments[1]); ++day) std::puts(Json::Write(regular.PlayDay(day)).c_str());
    for (const Value& fight : regular.fights) std::puts(Json::Write(fight).c_str());
}
