#pragma once
#include "engine/core/Ptr.h"
#include "sdk/analytics/AnalyticsEventApi.h"

#include <atomic>
#include <set>

class BackgroundWork;
class FileBasedEventBatchRepository;
class BatchSenderService;

// Gathers events and cuts them into batches, which are written to files before they are sent. What belongs to one player leaves
// before the next one's events come.
class BatchBuilderService : public Shared {
public:
    BatchBuilderService(Ptr<FileBasedEventBatchRepository> files, Ptr<BatchSenderService> sender, std::string clientId);
    void Begin(); // after it was made: hears of new players and tokens
    void AddEvent(EventType type, const std::string& name, EventPriority priority, const Value& parameters);
    enum class Then { Send, Keep };
    void Flush(Then then = Then::Send);
    void SendPersistedBatches();

private:
    void Send(const std::string& id, const std::string& batch);
    void OnUserChanged(std::string userId);
    void OnTokenChanged(std::string token);

    Ptr<FileBasedEventBatchRepository> m_files;
    Ptr<BatchSenderService> m_sender;
    std::string m_clientId, m_session;
    std::string m_userId; // of the events that wait
    int m_buildType = 0;
    ValueList m_pending; // each as it is sent: [time, priority, type, name, 0, parameters]
    std::atomic<int> m_sequence = 0;
    std::set<std::string> m_sent; // on their way, accepted or refused, by id: none of them leaves a second time in this run
    bool m_hasFailed = false;     // some wait in their files for a better moment
};
