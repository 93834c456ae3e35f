#pragma once
#include "engine/assets/Hash128.h"
#include "engine/core/List.h"

// Downloaded bundles on disk, by the last part of their address and their content hash. The longest unused ones go first
// when it grows too large. What the disk refuses to delete stays.
class BundleCache {
public:
    static bool IsCached(std::string_view urlOrName, Hash128 hash);
    static bool IsDownloading(std::string_view urlOrName, Hash128 hash);
    static List<Hash128> Versions(std::string_view urlOrName);
    static void RemoveOthers(std::string_view urlOrName, Hash128 keep); // unfinished ones, too
    static void Clear();

    static std::string FileOf(std::string_view urlOrName, Hash128 hash); // whether it exists or not
    static void NoteUse(const std::string& file, uint64_t newBytes);     // may shrink the cache after a download
    static void Shrink(uint64_t bytes);                                  // to this size at most

    static inline uint64_t maximumSize = 1 << 30; // bytes
};
