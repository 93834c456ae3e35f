#pragma once
#include "core/Singleton.h"

// Challenges for players who come back after a long time.
class RCManager_R55 : public DetachedSingleton<RCManager_R55> {
public:
    void DoUpdate();
    void UpdateRcProgress(const std::string& taskId, int progress, bool isFromServer);
};
