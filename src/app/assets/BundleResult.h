#pragma once
#include "engine/core/Ptr.h"

#include <string>

class Bundle;

// What the player can do about a failed download depends on this.
enum class DownloadTrouble { Network, DiskFull, DiskRefuses };

// How the load of a bundle has ended.
struct BundleResult {
    Ptr<Bundle> bundle; // none after a failure
    std::string error;  // may be empty even then
    DownloadTrouble trouble = DownloadTrouble::Network;
};
