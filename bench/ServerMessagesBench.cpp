/*
 * Times two steps of talking to the server that need no network themselves: signing a request and
 * handing messages to their handler. Both first make sure that settings from a local server are in
 * place.
 */
#include "engine/scene/SceneObject.h"
#include "engine/system/Files.h"
#include "localserver/LocalServer.h"
#include "net/ICMultiplayer.h"
#include "net/SpindleNetworkManager.h"
#include "net/SQSettings.h"

#include <benchmark/benchmark.h>

static void PrepareSettings()
{
    // A benchmark function may be called several times with more rounds; the settings are written
    // only at the first call. The server is needed just for that and is gone afterwards.
    static const bool done = [] {
        LocalServer server;
        const std::string folder = Files::TemporaryFolder() + "/bench settings";
        server.WriteSettings(folder);
        Files::SetSettingsFolder(folder);
        SQSettings::Init();
        return true;
    }();
    benchmark::DoNotOptimize(done);
}

// Should take less than 20 us.
static void SignsARequestOf40Fields(benchmark::State& state)
{
    PrepareSettings();
    SpindleNetworkManager& network = *SpindleNetworkManager::Instance();
    network.currentNonce = "2f6c1f4e-35d7-4a3b-8c4e-0d7a3f1b9c55";
    const Value payload = ValueMap();
    // As 7 and 40 share no factor, this gives 40 different keys out of order: 0, 7, 14, 21, 28,
    // 35, 2. Every third value is text, the rest are numbers.
    for (int i = 0; i < 40; i++)
        payload.Set("battle_field_" + std::to_string(i * 7 % 40), i % 3 ? Value(i * 1000) : Value("superstar_" + std::to_string(i)));
    for (auto _ : state) benchmark::DoNotOptimize(network.SignDictionary(payload));
}
BENCHMARK(SignsARequestOf40Fields)->Unit(benchmark::kMicrosecond);

// Should take less than 1 ms.
static void HandsOut200Messages(benchmark::State& state)
{
    PrepareSettings();
    static ICMultiplayer& hub = SceneObject::Make("Hub").AddComponent<ICMultiplayer>();
    // Static, because the handler stays with the hub after this function returns.
    static int64_t sum;
    hub.On(ICMPMessageType::RBE_TOAST, [](ICMPMessageType, MessageCursor data) { sum += data.Current()["amount"].To<int64_t>(); });
    ValueList reply;
    for (int i = 0; i < 200; i++) reply.Add(ValueList{int(ICMPMessageType::RBE_TOAST), 0, ValueMap{{"id", "SoftCurrency"}, {"amount", i}}});
    const Value messages = reply;
    for (auto _ : state) hub.UpdateMessagesHandler(messages);
    // Keeps the handler's additions from being optimized away.
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(HandsOut200Messages)->Unit(benchmark::kMicrosecond);
