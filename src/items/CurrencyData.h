#pragma once
#include "data/DataManager.h"

enum class GemType : int;

// A currency that players hold.
class CurrencyData {
public:
    std::string ID;
    void Populate(const Record& record);
};
class CurrencyDataManager : public DataManager<CurrencyData> {
    TABLE_MANAGER(CurrencyDataManager)
public:
    // What fills the hollow stars of a class.
    static std::string_view Get_HSF_CurrencyID(GemType wrestlerClass);
    Ptr<CurrencyData> Get_HSF_CurrencyData(GemType wrestlerClass) { return GetData(Get_HSF_CurrencyID(wrestlerClass)); }
};
