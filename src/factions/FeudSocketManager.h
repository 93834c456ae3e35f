#pragma once
#include "core/Singleton.h"

// The live connection of the feud.
class FeudSocketManager : public Singleton<FeudSocketManager> {
    COMPONENT(FeudSocketManager, Singleton<FeudSocketManager>)
public:
    void Init();
};
