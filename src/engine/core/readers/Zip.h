#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <mutex>
#include <optional>
#include <string>
#include <string_view>

// An open zip archive. Its index is read once, so that reading entries by name is cheap; any thread may read.
class ZipArchive {
public:
    static constexpr size_t kLimit = 512 << 20; // bytes of one unpacked entry

    // None when there is no such file, it is no archive, or it is meant to harm: with an entry that names a place outside of
    // it, or that swells beyond all measure. The password is the traditional one of zip files.
    static Ptr<ZipArchive> Open(const std::string& path, const std::string& password = {});
    static Ptr<ZipArchive> FromBytes(std::string bytes, const std::string& password = {});
    static bool IsWhole(const std::string& path); // it opens, and every entry has the sum that the index names

    ZipArchive(const ZipArchive&) = delete;
    ~ZipArchive();

    List<std::string> Names() const;
    bool Contains(const std::string& name) const;
    uint64_t Fingerprint() const; // equal for equal content, without reading it: from the names, lengths and sums of all entries
    // Nothing when the entry is missing, damaged, larger than the limit or locked by another password.
    std::optional<std::string> Read(const std::string& name, size_t limit = kLimit) const;

private:
    ZipArchive() = default;
    static Ptr<ZipArchive> Make(struct zip* archive, std::unique_ptr<std::string> bytes, const std::string& password);

    struct zip* m_archive = nullptr;
    std::unique_ptr<std::string> m_bytes; // of an archive in memory
    mutable std::mutex m_mutex;
};

// Packs entries (name, bytes) in this order.
std::string MakeZip(const List<std::pair<std::string, std::string>>& entries, const std::string& password = {});
