#pragma once
#include "core/Singleton.h"

// The links beside the campaign's preparation screen.
class PVESidebarController : public Singleton<PVESidebarController> {
    COMPONENT(PVESidebarController, Singleton<PVESidebarController>)
public:
    void ResetLinkData();
};
