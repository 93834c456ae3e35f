#pragma once
#include "engine/core/Map.h"

#include <optional>

// Describes one build of the staged download: its bundles, grouped into batches, and those into stages.
struct SuperManifest {
    struct ABDesc {
        std::string m_Name;
        int64_t m_SizeBytes = 0;
        std::string m_MD5Hash; // of the file, and its name on the server and in the cache
    };
    struct BatchInfo {
        std::string m_Name, m_ZipName;
        int64_t m_ZipSizeBytes = 0;
        List<std::string> m_AssetBundles;
    };

    // None for what cannot be read, lists no bundle, names a batch or bundle that it does not describe, or a hash that is none.
    static std::optional<SuperManifest> FromJSON(std::string_view json);
    std::string ToJSON() const;

    std::string m_BuildNumber;
    bool m_CustomCompressed = false;
    Map<std::string, ABDesc> m_ABDesciptions; // by the names that the game asks for
    Map<std::string, BatchInfo> m_Batches;
    Map<std::string, List<std::string>> m_DownloadStages;
};
