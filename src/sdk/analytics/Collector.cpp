#include "sdk/analytics/Collector.h"

#include "engine/core/HoldFlag.h"
#include "engine/core/MessagePack.h"
#include "engine/core/Numbers.h"
#include "engine/net/WebRequest.h"
#include "sdk/analytics/AnalyticsRemoteConfig.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/NorvanePlatform.h"

HalcyonCollectorRestApi::HalcyonCollectorRestApi() = default;

static Value Unpack(const std::string& body)
{
    try {
        std::string_view bytes = body;
        return MessagePack::Read(bytes);
    } catch (const std::exception&) {
        return {};
    }
}

Task<HalcyonCollectorRestApi::Reply> HalcyonCollectorRestApi::Post(std::string path, std::string body)
{
    constexpr int kTimeout = 10;         // s
    constexpr uint64_t kLimit = 1 << 20; // bytes
    constexpr char kPacked[] = "application/x-msgpack";
    const std::string address = SdkFiles::ServicePage(path); // a network that is gone may come back
    if (address.empty()) co_return Reply{RoutineResult::ERROR_NO_RETRAYABLE, "no service is known"};

    const Ptr<WebRequest> request = WebRequest::Post(address, std::move(body), kPacked);
    request->SetHeader("Accept", kPacked);
    request->SetHeader("x-norvane-halcyon-auth", CommonConfig::GetApiKey());
    request->SetTimeout(kTimeout);
    request->SetLimit(kLimit);
    co_await request->Send();

    if (const int status = request->Status(); status == 400 || status == 401 || status == 413)
        co_return Reply{RoutineResult::ERROR_NO_RETRAYABLE, std::to_string(status)};
    const Value reply = Unpack(request->Data());
    if (!request->Error().empty() || !reply.IsList()) co_return Reply{RoutineResult::ERROR_RETRAYABLE, WithoutQuery(request->Error())};
    co_return Reply{.value = reply};
}

Task<HalcyonCollectorRestApi::Reply> HalcyonCollectorRestApi::Register(Value properties)
{
    return Post("register/register", MessagePack::Write(properties));
}

Task<HalcyonCollectorRestApi::Reply> HalcyonCollectorRestApi::SendBatchEvents(std::string batch)
{
    constexpr int kMost = 6;
    while (m_onTheirWay >= kMost) co_await RealSeconds(0.5);
    struct Counted {
        explicit Counted(int& count) : count(count) { ++count; }
        ~Counted() { --count; }
        int& count;
    } counted(m_onTheirWay); // however this ends
    co_return co_await Post("event/event", std::move(batch));
}

// ---- Batches

BatchSenderService::BatchSenderService(Ptr<HalcyonCollectorRestApi> collector)
    : m_collector(std::move(collector)),
      m_policy{.maxRetries = ToInt(AnalyticsRemoteConfig::SendEventsRetryMaxRetries.value),
          .baseDelay = Duration::FromSeconds(AnalyticsRemoteConfig::SendEventsRetryBaseDelay.value),
          .maxDelay = Duration::FromSeconds(AnalyticsRemoteConfig::SendEventsRetryMaxDelay.value),
          .fastFirst = true}
{
}

static Task<RoutineResult> SendOnce(Ptr<HalcyonCollectorRestApi> collector, std::string batch)
{
    co_return (co_await collector->SendBatchEvents(std::move(batch))).result;
}

static Task<> SendWithRetries(RetryPolicy policy, Ptr<HalcyonCollectorRestApi> collector, std::string batch, Callback<RoutineResult> ended)
{
    const RoutineResult result = co_await RunWithRetries(policy, [collector, batch] { return SendOnce(collector, batch); });
    ended(result);
}

void BatchSenderService::SendBatch(std::string batch, Callback<RoutineResult> ended)
{
    if (!NorvaneServiceFactory::GetService<NetworkReachabilityProvider>()->IsNetworkReachable())
        return ended(RoutineResult::ERROR_RETRAYABLE);
    if (batch.empty()) {
        QVLogger::LogWarning("Tried to send an empty batch.");
        return ended(RoutineResult::OK);
    }
    SendWithRetries(m_policy, m_collector, std::move(batch), std::move(ended)).OwnedBy(NorvanePlatform::Instance().get());
}
