#pragma once
#include "engine/core/Value.h"
#include <optional>
#include <string>

// The level and points at which the player last saw a social box. The profile keeps it under the name of the box's channel.
struct SBGEventPlayerData {
    std::string eventID, progress, pubnubChannel;
    int level = 0, point = 0;

    static std::optional<SBGEventPlayerData> Find(std::string_view channel); // none before the first visit
    void Save() const;
};
