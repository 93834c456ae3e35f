/*
 * Measures parsing, writing and reading a field with Json, and lets simdjson parse the same text
 * for comparison. The text is generated once, at the first call of Reply, and shared from then on.
 * The benchmarks therefore call Reply before their loops, which keeps the generation out of the
 * timing.
 */
#include "engine/core/Json.h"

#include <benchmark/benchmark.h>
#include <simdjson.h>

namespace {

// A server reply of one megabyte: records of short fields, as a player's roster has them.
const std::string& Reply()
{
    static const std::string text = [] {
        ValueList items;
        std::string json;
        // The limit is 1,048,576 bytes, as the shift binds before the comparison. Size is checked
        // after each hundred records, so the text ends somewhat above it.
        while (json.size() < 1 << 20) {
            for (int i = 0; i < 100; ++i) {
                const int n = static_cast<int>(items.size());
                items.push_back(ValueMap{{"id", 100000 + n}, {"player_superstar_id", "ss_" + std::to_string(n)}, {"level", n % 100},
                    {"xp", n * 17}, {"rarity", "legendary"}, {"health", n * 1.5}, {"skills", ValueList{1, 2, 3, 4}},
                    {"equipped_poster_identifier", nullptr}, {"locked", n % 2 == 0}, {"acquired", "2024-03-05T13:30:00Z"},
                    {"stats", ValueMap{{"attack", n}, {"defence", n + 1}}}});
            }
            json = Json::Write(items);
        }
        return json;
    }();
    return text;
}

void ParseIntoValue(benchmark::State& state)
{
    Reply();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(Reply()));
    state.SetBytesProcessed(state.iterations() * Reply().size());
}
BENCHMARK(ParseIntoValue);

void ParseReference(benchmark::State& state)
{
    // Lives outside the loop so that its buffers are reused, and iterations after the first need
    // not allocate them again.
    simdjson::dom::parser parser;
    Reply();
    for (auto _ : state) benchmark::DoNotOptimize(parser.parse(Reply()).error());
    state.SetBytesProcessed(state.iterations() * Reply().size());
}
BENCHMARK(ParseReference);

void WriteReply(benchmark::State& state)
{
    const Value value = Json::Parse(Reply());
    for (auto _ : state) benchmark::DoNotOptimize(Json::Write(value));
    state.SetBytesProcessed(state.iterations() * Reply().size());
}
BENCHMARK(WriteReply);

void ReadField(benchmark::State& state)
{
    const Value value = Json::Parse(Reply());
    // An index, a key and a conversion in one go; record 7 has level 7.
    for (auto _ : state) benchmark::DoNotOptimize(value[7]["level"].To<int>());
}
BENCHMARK(ReadField);

} // namespace
