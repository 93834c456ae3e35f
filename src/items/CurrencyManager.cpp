#include "items/CurrencyManager.h"
#include "engine/core/NotBuilt.h"

void CurrencyManager::GetCurrency(const List<std::string>&) { NOT_BUILT(); }
