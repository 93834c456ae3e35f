#pragma once
#include "engine/core/Map.h"

// The content hashes of the bundles that hold a single asset, by name. In its file they are two lists, "keys" and "values".
struct OdlManifest {
    bool Load(std::string_view json); // false when it cannot be read
    void Save(const std::string& path) const;

    Map<std::string, std::string> hashes;
};
