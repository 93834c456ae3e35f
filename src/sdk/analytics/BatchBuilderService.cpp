#include "sdk/analytics/BatchBuilderService.h"

#include "engine/core/MessagePack.h"
#include "engine/system/Clock.h"
#include "sdk/analytics/Collector.h"
#include "sdk/analytics/FileBasedEventBatchRepository.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/Tools.h"

static constexpr int kMostEvents = 30;
static constexpr size_t kMostBytes = 102400;
enum Field { kTime, kPriority, kType, kName, kDupeIndex, kParameters };

BatchBuilderService::BatchBuilderService(Ptr<FileBasedEventBatchRepository> files, Ptr<BatchSenderService> sender, std::string clientId)
    : m_files(std::move(files)),
      m_sender(std::move(sender)),
      m_clientId(std::move(clientId)),
      m_session(MakeUniqueId()),
      m_userId(NorvaneServiceFactory::GetService<UserIdProvider>()->UserId)
{
    if (const Ptr<CommonConfig> config = CommonConfig::GetConfig(false)) m_buildType = int(config->ParseBuildType());
}

void BatchBuilderService::Begin()
{
    NorvaneServiceFactory::GetService<UserIdProvider>()->OnUserIdChanged += Bind(this, &BatchBuilderService::OnUserChanged);
    NorvaneServiceFactory::GetService<DeviceTokenProvider>()->OnDeviceTokenChanged += Bind(this, &BatchBuilderService::OnTokenChanged);
}

void BatchBuilderService::AddEvent(EventType type, const std::string& name, EventPriority priority, const Value& parameters)
{
    int64_t time = Clock::DeviceMicroseconds() / 1000;
    // Heartbeats that are told afterwards name their own moment.
    ValueMap sent = parameters.Map();
    if (const Value* then = sent.Find("time_override")) {
        time = DateTime::FromFileTime(then->To<int64_t>()).ToUnixMilliseconds();
        sent.Remove("time_override");
    }
    m_pending.push_back(ValueList{time, int(priority), int(type), name, 0, std::move(sent)});
    if (m_pending.size() >= kMostEvents) Flush();
}

// ---- Batches. From here on the worker is at work.

namespace {
struct Batch {
    std::string token, session;
    int buildType;
    std::string tenant, install;

    std::string Write(const ValueList& events, int sequence) const
    {
        return MessagePack::Write(ValueList{token.empty() ? Value() : Value(token), session, sequence, buildType, events, "client",
            ValueMap{{"tenant", tenant.empty() ? Value() : Value(tenant)}, {"install", install}}});
    }
};
}

// An event like an earlier one of its batch names that one's place, and only what differs from it.
static ValueList WithoutRepeats(std::span<const Value> events)
{
    Map<std::string, int> first;
    ValueList reduced;
    for (const Value& event : events) {
        std::string kind = event[kName].Text();
        for (const auto& [name, value] : event[kParameters].Map()) kind += '\n' + name;
        const int* place = first.Find(kind);
        if (!place) {
            first.Set(kind, reduced.Count());
            reduced.push_back(event);
            continue;
        }
        const Value& like = reduced[*place];
        ValueMap differing;
        for (const auto& [name, value] : event[kParameters].Map())
            if (!(value == like[kParameters][name]) || value.GetKind() != like[kParameters][name].GetKind()) differing.Set(name, value);
        reduced.push_back(ValueList{event[kTime], event[kPriority], event[kType], nullptr, *place, std::move(differing)});
    }
    return reduced;
}

void BatchBuilderService::Flush(Then then)
{
    if (m_pending.empty()) return;
    const auto builder = std::static_pointer_cast<BatchBuilderService>(shared_from_this());
    const Batch batch{NorvaneServiceFactory::GetService<DeviceTokenProvider>()->DeviceToken, m_session, m_buildType, m_userId, m_clientId};
    const auto work = NorvaneServiceFactory::GetService<BackgroundWork>();
    work->ScheduleBackgroundWork([builder, batch, then, events = std::exchange(m_pending, {})] {
        for (size_t begin = 0; begin < events.size();) {
            size_t count = std::min<size_t>(events.size() - begin, kMostEvents);
            std::string bytes;
            const int sequence = builder->m_sequence;
            while (count > 0) {
                bytes = batch.Write(WithoutRepeats(std::span(events).subspan(begin, count)), sequence);
                if (bytes.size() <= kMostBytes) break;
                count--;
            }
            if (count == 0) {
                QVLogger::LogWarning(
                    "[Analytics] Event " + events[begin][kName].Text() + " removed since it is producing a batch bigger than allowed!");
                begin++;
                continue;
            }
            builder->m_sequence++;
            begin += count;
            const std::string id = builder->m_files->Persist(bytes, batch.token.empty());
            if (then == Then::Send && !batch.token.empty()) Post([builder, bytes, id] { builder->Send(id, bytes); });
        }
    });
}

void BatchBuilderService::OnUserChanged(std::string userId)
{
    if (m_userId.empty()) m_userId = userId; // what came before the first login was his, too
    Flush();
    m_userId = userId;
}

// Batches from before the device had a token get theirs now.
void BatchBuilderService::OnTokenChanged(std::string token)
{
    const auto work = NorvaneServiceFactory::GetService<BackgroundWork>();
    work->ScheduleBackgroundWork([files = m_files, token] {
        for (const std::string& id : files->Ids(FileBasedEventBatchRepository::Kind::Partial)) {
            const std::string bytes = files->Get(id);
            try {
                std::string_view read = bytes;
                const Value batch = MessagePack::Read(read);
                batch.List()[0] = token;
                files->Complete(id, MessagePack::Write(batch));
            } catch (const std::exception& error) { // this one stays unreadable; the others need not
                QVLogger::LogWarning(std::string("A kept batch cannot be read: ") + error.what());
                files->Delete(id);
            }
        }
    });
}

void BatchBuilderService::SendPersistedBatches()
{
    const auto builder = std::static_pointer_cast<BatchBuilderService>(shared_from_this());
    const auto work = NorvaneServiceFactory::GetService<BackgroundWork>();
    work->ScheduleBackgroundWork([builder] {
        for (const std::string& id : builder->m_files->Ids(FileBasedEventBatchRepository::Kind::Complete)) {
            const std::string bytes = builder->m_files->Get(id);
            if (bytes.empty()) builder->m_files->Delete(id);
            else Post([builder, bytes, id] { builder->Send(id, bytes); });
        }
    });
}

void BatchBuilderService::Send(const std::string& id, const std::string& batch)
{
    if (!id.empty() && !m_sent.insert(id).second) return;
    const auto builder = std::static_pointer_cast<BatchBuilderService>(shared_from_this());
    m_sender->SendBatch(batch, [builder, id](RoutineResult result) {
        if (result == RoutineResult::ERROR_RETRAYABLE) {
            builder->m_sent.erase(id);
            builder->m_hasFailed = true;
        }
        if (result != RoutineResult::OK) return;
        builder->m_files->Delete(id);
        if (std::exchange(builder->m_hasFailed, false)) builder->SendPersistedBatches(); // the collector is back
    });
}
