#pragma once
#include "core/Singleton.h"

#include <optional>

// What holds as long as the player's session: versions, downloads, who has come back.
class SpindleSessionManager : public Singleton<SpindleSessionManager> {
    COMPONENT(SpindleSessionManager, Singleton<SpindleSessionManager>)
public:
    static inline std::optional<std::string> BlueprintFeatureGateStr; // the gates for this version, once the tables are loaded

    bool IsLapsedUser = false, IsInReactivationProgress = false;
};
