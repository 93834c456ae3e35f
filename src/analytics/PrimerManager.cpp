#include "analytics/PrimerManager.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PrimerManager) {}

void PrimerManager::CheckPrimerIDFA(const std::string& location, Callback<> next)
{
    NOT_BUILT(); // the question
    next();
}

void PrimerManager::ForceCloseLastPrimerOnTutorialActive() { NOT_BUILT(); }
