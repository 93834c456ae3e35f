#include "analytics/PrimerManager.h"

DESCRIBE(PrimerManager) {}

void PrimerManager::CheckPrimerIDFA(const std::string& location, Callback<> next) { next(); }
