#pragma once
#include "core/Singleton.h"

// The faction as older screens know it.
class FactionManager : public Singleton<FactionManager> {
    COMPONENT(FactionManager, Singleton<FactionManager>)
public:
    static void MakeInstance(); // unless there is one
};
