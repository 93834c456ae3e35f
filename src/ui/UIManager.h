#pragma once
#include "core/Singleton.h"

// The stack of screens.
class UIManager : public Singleton<UIManager> {
    COMPONENT(UIManager, Singleton<UIManager>)
public:
    // Modes that the servers have switched off are not offered.
    static inline bool enablePVE = true;
    static inline bool enablePVP = true;
    static inline bool enableLTE = true;
    static inline bool enableFF = true;
};
