#pragma once
#include "data/DataManager.h"
#include "superstars/rows/AbilityData.h"

class CurrencyData;
class GameStateData;
class WrestlerItem;

// What a consumable does. These moves keep their scripts in tables of their own.
class ConsumableAbilityData : public AbilityData {
public:
    bool isOfBossGem = false;

protected:
    Ptr<TriggerScriptData> FindTriggerScript(std::string_view id) const override;
};
class ConsumableAbilityDataManager : public DataManager<ConsumableAbilityData> {
    BINARY_TABLE_MANAGER(ConsumableAbilityDataManager)
};
class BossModGemAbilityDataManager : public DataManager<ConsumableAbilityData> {
    BINARY_TABLE_MANAGER(BossModGemAbilityDataManager)
protected:
    void PostLoad() override;
};

// Something to use up in a battle; players know it as a prop. How many they own is the amount of its currency.
class ConsumableData {
public:
    ENUM_IN_CLASS(UsefulReason, USEFUL = 0, NOT_USEFUL_NO_ABILITIES_OF_TYPE_EQUIPPED, NOT_USEFUL_NO_ABILITIES_GENERATE_MODIFIER_TYPE,
        NOT_USEFUL_ABILITY_ALREADY_FULL, NOT_USEFUL_NO_POINTS_TO_DRAIN, NOT_USEFUL_NO_GEMS_OF_TYPE_ON_BOARD,
        NOT_USEFUL_NO_MODIFERS_OF_TYPE_ON_BOARD, NOT_USEFUL_ABILITY_AT_MIN_LEVEL, NOT_USEFUL_ABILITY_AT_MAX_LEVEL, NOT_USEFUL_NOT_PINNED,
        NOT_USEFUL_FULL_HEALTH)

    std::string ID, CurrencyID, AbilityID;
    void Populate(const Record& record);

    // None when their tables lack them.
    Ptr<CurrencyData> ConsumableCurrency() const;
    Ptr<ConsumableAbilityData> ConsumableAbility() const;
    void OverrideConsumableAbility() { m_isOfBossGem = true; } // from now on the move is one of the boss's gems
    std::string Description() const;                           // of what its move does

    // Whether it would do anything: with the line-up at all, and in a battle also just now.
    bool IsUsefulUniversal(const GameStateData& state, UsefulReason& reason) const;
    bool IsUseful(const GameStateData& state, UsefulReason& reason) const;
    bool IsUseful() const;
    bool IsUsefulFor(const Ptr<WrestlerItem>& wrestler) const; // for somebody who will fight alone
    std::string GetUselessTitleLocStr() const;
    static std::string GetUsefulReasonLocString(UsefulReason reason); // empty when it is useful
    static UsefulReason JudgeMove(AbilityData& move);                 // of a superstar's, just now

private:
    bool m_isOfBossGem = false;
};
class ConsumableDataManager : public DataManager<ConsumableData> {
    TABLE_MANAGER(ConsumableDataManager)
public:
    Ptr<ConsumableData> GetFromCurrencyId(std::string_view currencyID) const;
};
// The gems that a boss puts on the board act like consumables of the boss.
class BossModGemsDataManager : public DataManager<ConsumableData> {
    TABLE_MANAGER(BossModGemsDataManager)
};
