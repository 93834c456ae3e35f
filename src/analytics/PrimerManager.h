#pragma once
#include "core/Singleton.h"

// Asks for the player's consent to tracking, at a good moment.
class PrimerManager : public ZQXSingleton<PrimerManager> {
    COMPONENT(PrimerManager, ZQXSingleton<PrimerManager>)
public:
    void CheckPrimerIDFA(const std::string& location, Callback<> next);

    void ForceCloseLastPrimerOnTutorialActive(); // and it counts as not shown

    bool IsActivePrimer = false;
};
