/*
 * Times a thousand small requests to a local server, once through bare curl and once through
 * WebRequest and frames, with at most eight under way in both, so that the two can be compared. A
 * third benchmark makes one hub call at a time over an open connection. Real time counts, because
 * waiting for a server takes no processor time.
 */
#include "engine/net/HubClient.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Frame.h"
#include "localserver/LocalServer.h"

#include <benchmark/benchmark.h>
#include <curl/curl.h>

static const int kRequests = 1000, kAtOnce = 8;

static size_t Count(char*, size_t size, size_t count, size_t* sum)
{
    *sum += size * count;
    // Curl gives up a transfer when this returns anything but the size it handed over.
    return size * count;
}

// The yardstick: curl alone.
static void RequestsWithCurl(benchmark::State& state)
{
    LocalServer server;
    const std::string url = server.Url("time/0");
    CURLM* multi = curl_multi_init();
    size_t bytes = 0;
    for (auto _ : state) {
        int left = kRequests;
        const auto add = [&](CURL* curl) {
            curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
            curl_easy_setopt(curl, CURLOPT_WRITEDATA, &bytes);
            curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Count);
            curl_multi_add_handle(multi, curl);
            left--;
        };
        for (int i = 0; i < kAtOnce; i++) add(curl_easy_init());
        // Starts above 0 only to enter the loop; curl writes the true number at each pass.
        for (int running = kAtOnce; running > 0;) {
            curl_multi_perform(multi, &running);
            int queued;
            while (CURLMsg* message = curl_multi_info_read(multi, &queued)) {
                CURL* curl = message->easy_handle;
                // The message is no longer valid after this, so its handle was copied first. A
                // handle must also leave before it can be added again.
                curl_multi_remove_handle(multi, curl);
                if (left > 0) {
                    add(curl);
                    // Curl counted before this request was added. If all eight ended in one pass,
                    // running would be 0 and the loop would stop with requests left.
                    running++;
                } else {
                    curl_easy_cleanup(curl);
                }
            }
            if (running > 0) curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
    }
    curl_multi_cleanup(multi);
    state.SetItemsProcessed(state.iterations() * kRequests);
}
BENCHMARK(RequestsWithCurl)->Unit(benchmark::kMillisecond)->UseRealTime();

// Frames run back to back. Should take at most 1.3 times as long.
static void Requests(benchmark::State& state)
{
    LocalServer server;
    const std::string url = server.Url("time/0");
    for (auto _ : state) {
        int left = kRequests, open = 0;
        while (left > 0 || open > 0) {
            // The answer's callback refers to a local of this iteration. That holds because the
            // loop ends only once open is back at 0.
            for (; open < kAtOnce && left > 0; left--, open++) WebRequest::Get(url)->Send([&](WebRequest&) { open--; });
            RunFrame();
        }
    }
    state.SetItemsProcessed(state.iterations() * kRequests);
}
BENCHMARK(Requests)->Unit(benchmark::kMillisecond)->UseRealTime();

// A call to a hub and its answer, with frames back to back.
static void HubCalls(benchmark::State& state)
{
    LocalServer server;
    Ptr<HubClient> hub = New<HubClient>(server.Url("lobby?userId=U1"));
    hub->Connect();
    while (!hub->IsConnected()) RunFrame();
    for (auto _ : state) {
        const Promise<Value> call = hub->Invoke("GetLobbyData", {});
        while (call.IsPending()) RunFrame();
    }
}
BENCHMARK(HubCalls)->Unit(benchmark::kMicrosecond)->UseRealTime();
