#pragma once
#include "data/DataManager.h"

class LiveOpsSettingsData {
public:
    std::string ID; // always empty
    List<std::string> Variables;
    void Populate(const Record& record);
};

// Switches that the makers turn while the game is live.
class LiveOpsSettingsDataManager : public DataManager<LiveOpsSettingsData> {
    TABLE_MANAGER(LiveOpsSettingsDataManager)
public:
    void PostLoadData() override;

    bool HasVariables(std::string_view name) const; // only the first row counts
    static bool EnablePromoCode() { return !Instance().HasVariables("disable_promocode_android"); }
    static bool IsEnableHellModeAll() { return !Instance().HasVariables("disable_hell_mode_all"); }
    static bool IsEnableKO() { return Instance().HasVariables("enable_Korean"); }
    static bool IsEnableJA() { return Instance().HasVariables("enable_Japanese"); }
    static bool IsEnable_mHD_Res() { return Instance().HasVariables("enable_mHD_Res"); }
};
