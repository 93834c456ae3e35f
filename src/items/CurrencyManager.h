#pragma once
#include "engine/core/List.h"

#include <string>

// Asks the server for currencies that grow by themselves.
class CurrencyManager {
public:
    static void GetCurrency(const List<std::string>& ids);
};
