#pragma once
#include "data/DataManager.h"

// Small tables: gates, live switches, rarities, tips, pictures, bad words.

class GateSettingsData {
public:
    std::string ID; // the version list
    std::string Gates, Versions;
    bool Prod = false;
    void Populate(const Record& record);
};
class GateSettingsDataManager : public DataManager<GateSettingsData> {
    TABLE_MANAGER(GateSettingsDataManager)
public:
    std::string FeatureGates() const; // of the last row that names this version
};

class LiveOpsSettingsData {
public:
    std::string ID; // always empty
    List<std::string> Variables;
    void Populate(const Record& record);
};
// Switches that the makers turn while the game is live. Only the first row counts.
class LiveOpsSettingsDataManager : public DataManager<LiveOpsSettingsData> {
    TABLE_MANAGER(LiveOpsSettingsDataManager)
public:
    bool HasVariables(std::string_view name) const;
    static bool EnablePromoCode() { return !Instance().HasVariables("disable_promocode_android"); }
    static bool IsEnableHellModeAll() { return !Instance().HasVariables("disable_hell_mode_all"); }
    static bool IsEnableKO() { return Instance().HasVariables("enable_Korean"); }
    static bool IsEnableJA() { return Instance().HasVariables("enable_Japanese"); }
    static bool IsEnable_mHD_Res() { return Instance().HasVariables("enable_mHD_Res"); }
};

class RarityTierData {
public:
    std::string ID, Name, Description;
    void Populate(const Record& record);
};
class RarityTierDataManager : public DataManager<RarityTierData> {
    TABLE_MANAGER(RarityTierDataManager)
};

ENUM(TipsType, Common, BeforeFTUE, AfterFTUE)
class TipsData {
public:
    std::string ID, Title, TipImage, Description, SuperstarTexturePath;
    int TipNum = 0;
    ::TipsType TipsType = ::TipsType::Common;
    void Populate(const Record& record);
};
class TipsDataManager : public DataManager<TipsData> {
    TABLE_MANAGER(TipsDataManager)
public:
    List<Ptr<TipsData>> GetTipsList(TipsType type); // common ones in a new order each time, which is then the table's own
};

class ODLMiscData {
public:
    std::string ID, TexturePath;
    void Populate(const Record& record);
};
class ODLMiscDataManager : public DataManager<ODLMiscData> {
    TABLE_MANAGER(ODLMiscDataManager)
public:
    std::string GetODLPath(std::string_view id); // empty when unknown
};

class ProfanityFilterData {
public:
    std::string ID, BadWord;
    void Populate(const Record& record);
};
class ProfanityFilterDataManager : public DataManager<ProfanityFilterData> {
    TABLE_MANAGER(ProfanityFilterDataManager)
public:
    bool ContainsProfanity(std::string_view text) const; // also within words
    std::string ReplaceProfanity(std::string_view text) const; // whole words become asterisks
    static bool IsWordDelimiter(char character);
};

class SampleData {
public:
    std::string ID, Name, Description;
    void Populate(const Record& record);
};
class SampleDataManager : public DataManager<SampleData> {
    TABLE_MANAGER(SampleDataManager)
};

// A place in the list of what the home shows to players with VIP.
struct HomeScreenVipSettings {
    std::string name;
    int priority = 0;
};
