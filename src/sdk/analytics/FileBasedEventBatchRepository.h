#pragma once
#include "engine/core/List.h"

#include <mutex>
#include <string>

// Batches of events, a file each, until the collector has taken them. Those of a device that has no token yet are partial.
// Works from every thread.
class FileBasedEventBatchRepository {
public:
    explicit FileBasedEventBatchRepository(int most);
    std::string Persist(const std::string& batch, bool isPartial);  // the batch's id; empty when nothing was written
    bool Complete(const std::string& id, const std::string& batch); // a partial one
    bool Delete(const std::string& id);
    std::string Get(const std::string& id);
    enum class Kind { Complete, Partial };
    List<std::string> Ids(Kind kind);

private:
    bool Write(const std::string& path, const std::string& batch);

    std::mutex m_lock;
    int m_most, m_count;
};
