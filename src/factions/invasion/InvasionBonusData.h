#pragma once
#include "core/Singleton.h"
#include "data/DataManager.h"
#include "engine/core/Value.h"
#include "factions/invasion/InvasionEnums.h"

// Bonuses that cities might give to who holds them. No table has any yet, and nothing applies them: all are samples.

ENUM(eInvasionBonusSlot, Permanent = 0, LimitedTime)
ENUM(eInvasionBonusType, Positive = 0, Restrictions, Stipulations)
ENUM(eInvasionBonusState, Unavailable = 0, Locked, Unlocked, Equipped)
ENUM(eInvasionBonusFunctionType, NONE = 0, TRICKSTER_MASTERY, STRIKER_MASTERY, SHOWBOAT_MASTERY, ACROBAT_MASTERY, POWERHOUSE_MASTERY,
    TECHNICIAN_MASTERY, DEFENSIVE_FOCUS, OFFENSIVE_FOCUS, STAMINA_FOCUS, TRICKSTER_RESTRICTION, STRIKER_RESTRICTION, SHOWBOAT_RESTRICTION,
    ACROBAT_RESTRICTION, POWERHOUSE_RESTRICTION, TECHNICIAN_RESTRICTION, PURPLE_GEM_BLESS_DMG, BLACK_GEM_BLESS_DMG, YELLOW_GEM_BLESS_DMG,
    BLUE_GEM_BLESS_DMG, RED_GEM_BLESS_DMG, GREEN_GEM_BLESS_DMG, PURPLE_GEM_BLESS_FRE, BLACK_GEM_BLESS_FRE, YELLOW_GEM_BLESS_FRE,
    BLUE_GEM_BLESS_FRE, RED_GEM_BLESS_FRE, GREEN_GEM_BLESS_FRE, DEFENSIVE_FLAG, OFFENSIVE_FLAG, STAMINA_FLAG, DEFENSIVE_ORDER,
    OFFENSIVE_ORDER, STAMINA_ORDER, LEGENDS_ERA, MODERN_ERA, SURVIVOR_1, SURVIVOR_2, SURVIVOR_3, BOTCH_SPECIAL)

class InvasionBonusData {
public:
    std::string ID = "0", Name = "Trickster Mastery", BoostID = "Invasion_Damage_Rainbow";
    std::string Description = "Trickster SS has damage + {0}%";
    InvasionMapCityType Category = InvasionMapCityType::HQ;
    eInvasionBonusSlot Slot = eInvasionBonusSlot::Permanent;
    eInvasionBonusType Type = eInvasionBonusType::Positive;
    eInvasionBonusFunctionType FunctionType = eInvasionBonusFunctionType::TRICKSTER_MASTERY;
    float StartingEffect = 10, IncreasePerLevel = 2; // %
};
class InvasionBonusDataManager : public DataManager<InvasionBonusData> {
    TABLE_MANAGER(InvasionBonusDataManager)
};

// What a level of a bonus costs.
class InvasionBonusLevel {
public:
    std::string ID;
    InvasionMapCityType Category = InvasionMapCityType::None;
    eInvasionBonusSlot Slot = eInvasionBonusSlot::Permanent;
    int Level = 0;
    List<ValueMap> UpgradeCost;
};
class InvasionBonusLevelDataManager : public DataManager<InvasionBonusLevel> {
    TABLE_MANAGER(InvasionBonusLevelDataManager)
};

// A bonus as a city has it.
class InvasionBonusItem {
public:
    explicit InvasionBonusItem(const Ptr<InvasionBonusData>& bonus = New<InvasionBonusData>()) : data(bonus), ID(bonus->ID) {}

    Ptr<InvasionBonusData> data;
    std::string ID, cityID;
    int level = 1;
    eInvasionBonusState state = eInvasionBonusState::Unavailable;
};

class InvasionBonusController_r28 : public SpindleSingleton<InvasionBonusController_r28> {
    COMPONENT(InvasionBonusController_r28, SpindleSingleton<InvasionBonusController_r28>)
public:
    Ptr<InvasionBonusItem> GetBonusByID(const std::string& id) const;
    List<Ptr<InvasionBonusItem>> GetAllBonusesByCity(const std::string& cityId) const;
    void ProcessBonus(const Ptr<InvasionBonusItem>& bonus) {}
};
