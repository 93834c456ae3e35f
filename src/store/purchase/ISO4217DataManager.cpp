#include "store/purchase/ISO4217DataManager.h"

#include "data/FlatTable.h"
#include "data/tables/ISO4217_generated.h"

#include <cmath>

FLAT_TABLE(0, ISO4217DataManager, "db_ISO4217.bin", ISO4217FlatBuffer, ID)

int ISO4217Data::Digits() const { return raw->Digits(); }

int ISO4217DataManager::GetCurrencyDecimalDigit(std::string_view code)
{
    const Ptr<ISO4217Data> currency = code.empty() ? nullptr : GetData(code);
    return currency ? currency->Digits() : 2;
}

int ISO4217DataManager::GetLocalCurrencyValue(std::string_view code, float amount)
{
    return int(std::lround(double(amount) * std::pow(10, GetCurrencyDecimalDigit(code))));
}
