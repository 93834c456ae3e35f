#pragma once
#include "core/Singleton.h"

// The hub of the tournaments between players.
class PVPHubController : public Singleton<PVPHubController> {
    COMPONENT(PVPHubController, Singleton<PVPHubController>)
public:
};
