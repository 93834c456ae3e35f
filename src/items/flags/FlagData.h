#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include <optional>

class BoostData;
class BoostItem;
class CurrencyData;

ENUM(FlagDurationType, Permanent = 0, Time)
// The kind of battle that a flag or slot serves.
ENUM(FlagEffectType, PVE = 0, VERSUS, FACTION_FEUD, GAUNTLET_BLITZ, FACTION_BOSS, COUNT)

// One level of a flag, which players know as a perk: it gives boosts while it flies in a slot of its kind of battle.
class FlagData {
public:
    using DurationType = FlagDurationType;
    using EffectType = FlagEffectType;

    std::string ID; // the same for all levels
    int level = 0;
    List<std::string> bonusTypes; // rows of the boost table
    std::string icon;
    std::string name, description; // text keys
    DurationType durationType = DurationType::Permanent;
    EffectType effectType = EffectType::PVE;
    // Of reaching this level. Without currencies, or with an unknown one, it can't be bought.
    std::optional<List<Ptr<CurrencyData>>> costCurrency;
    List<int> cost;
    std::optional<DateTime> startTime, endTime; // of its sale, UTC
    int durationMinutes = 0;
    bool TimeDeductType = false;      // its time runs only while it flies
    List<std::string> SpecificBookId; // the only books of the campaign in which it works
    bool hide = false;
    void Populate(const Record& record);

    bool IsFlagAvailable() const;
    bool WorksInBook(std::string_view bookID) const; // always without a book
    List<Ptr<BoostItem>> GetFlagBoosts(std::string_view bookID) const;
    List<Ptr<BoostData>> GetFlagBoosts(Boost_Bonus_Types type, std::string_view bookID) const;
    std::string GetFlagIdForTracking() const;
};
class FlagDataManager : public DataManager<FlagData> {
    TABLE_MANAGER(FlagDataManager)
public:
    Ptr<FlagData> GetFlag(std::string_view id, int level) const;
    Ptr<FlagData> GetLowestFlagLevel(std::string_view id);
    List<Ptr<FlagData>> GetAllLowestLevelFlag(FlagEffectType mode, FlagDurationType duration); // those on offer
    List<Ptr<FlagData>> GetAllFlag(std::string_view id);
};

// A place for one flag.
class FlagSlotData {
public:
    std::string ID;
    FlagEffectType effectType = FlagEffectType::PVE;
    FlagDurationType durationType = FlagDurationType::Permanent;
    int slotOrder = 0;
    int availableAtLevel = 0; // the player's rank
    List<std::string> CostCurrencyString;
    List<int> cost;
    std::string name, description; // text keys
    void Populate(const Record& record);

    List<Ptr<CurrencyData>> costCurrency() const; // unknown ones keep their place
};
class FlagSlotDataManager : public DataManager<FlagSlotData> {
    TABLE_MANAGER(FlagSlotDataManager)
public:
    Ptr<FlagSlotData> GetSlot(std::string_view id) { return GetData(id); }
    const List<Ptr<FlagSlotData>>& GetAllFlagSlot() { return GetDatabase(); }
    List<Ptr<FlagSlotData>> GetAllActiveFlagSlot(const List<FlagEffectType>& activeModes); // and all permanent ones
};
