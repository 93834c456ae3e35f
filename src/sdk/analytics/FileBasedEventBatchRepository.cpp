#include "sdk/analytics/FileBasedEventBatchRepository.h"

#include "engine/system/Files.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/Tools.h"

static constexpr std::string_view kEnding[] = {".batch", ".batchPartial"};

static std::string PathOf(const std::string& id, FileBasedEventBatchRepository::Kind kind)
{
    return Files::Join(Files::PersistentFolder(), id + std::string(kEnding[int(kind)]));
}

FileBasedEventBatchRepository::FileBasedEventBatchRepository(int most)
    : m_most(most), m_count(Ids(Kind::Complete).Count() + Ids(Kind::Partial).Count())
{
}

bool FileBasedEventBatchRepository::Write(const std::string& path, const std::string& batch)
{
    try {
        Files::Write(path, batch, Files::Access::OwnerOnly);
        return true;
    } catch (const FileError& error) {
        QVLogger::LogWarning(std::string("Unable to persist event batch because the disk is full or no longer writable: ") + error.what());
        return false;
    }
}

std::string FileBasedEventBatchRepository::Persist(const std::string& batch, bool isPartial)
{
    std::lock_guard hold(m_lock);
    if (batch.empty() || m_count >= m_most) return "";
    const std::string id = MakeUniqueId();
    if (!Write(PathOf(id, isPartial ? Kind::Partial : Kind::Complete), batch)) return "";
    m_count++;
    return id;
}

bool FileBasedEventBatchRepository::Complete(const std::string& id, const std::string& batch)
{
    std::lock_guard hold(m_lock);
    if (id.empty() || !Write(PathOf(id, Kind::Complete), batch)) return false;
    Files::Delete(PathOf(id, Kind::Partial));
    return true;
}

bool FileBasedEventBatchRepository::Delete(const std::string& id)
{
    std::lock_guard hold(m_lock);
    if (id.empty()) return false;
    for (const Kind kind : {Kind::Complete, Kind::Partial})
        if (const std::string path = PathOf(id, kind); Files::Exists(path)) {
            try {
                Files::Delete(path);
            } catch (const FileError& error) {
                QVLogger::LogWarning("Could not delete batch with id: " + id + " " + error.what());
                return false;
            }
            m_count--;
            return true;
        }
    return false;
}

std::string FileBasedEventBatchRepository::Get(const std::string& id)
{
    std::lock_guard hold(m_lock);
    std::string batch;
    if (!id.empty() && !Files::TryRead(PathOf(id, Kind::Partial), batch)) Files::TryRead(PathOf(id, Kind::Complete), batch);
    return batch;
}

List<std::string> FileBasedEventBatchRepository::Ids(Kind kind)
{
    std::lock_guard hold(m_lock);
    List<std::string> ids;
    for (const std::string& path : Files::Find(Files::PersistentFolder(), "*" + std::string(kEnding[int(kind)]))) {
        const std::string name = path.substr(path.rfind('/') + 1);
        ids.Add(name.substr(0, name.size() - kEnding[int(kind)].size()));
    }
    return ids;
}
