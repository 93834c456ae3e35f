#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "sdk/core/Retry.h"

// The maker's collector of reports. It gives each installation its token and takes the batches.
class HalcyonCollectorRestApi : public Shared {
public:
    HalcyonCollectorRestApi();

    struct Reply {
        RoutineResult result = RoutineResult::OK;
        std::string error;
        Value value; // [success, error message, ...]
    };
    Task<Reply> Register(Value properties);
    Task<Reply> SendBatchEvents(std::string batch); // waits while six are on their way

private:
    Task<Reply> Post(std::string path, std::string body);
    int m_onTheirWay = 0;
};

// Sends a batch, again and again if need be.
class BatchSenderService : public Shared {
public:
    explicit BatchSenderService(Ptr<HalcyonCollectorRestApi> collector);
    void SendBatch(std::string batch, Callback<RoutineResult> ended); // without a network it ends at once, to be tried again

private:
    Ptr<HalcyonCollectorRestApi> m_collector;
    RetryPolicy m_policy;
};
