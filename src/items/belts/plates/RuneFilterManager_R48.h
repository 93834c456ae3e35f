#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "items/belts/plates/RuneEnums.h"

class BeltRuneManager_R39;
class BuffRuneEffectData;
class RuneItem_R39;

// What the player looks for among buff runes. A rune has to offer all the chosen colours and stats, and has one of the chosen
// rarities and tiers; what is not asked for counts as met.
class RuneFilterManager_R48 : public Shared {
public:
    ENUM_IN_CLASS(DefenseStatType, None = 0, DefenseGem = 1, DefenseMove = 2, DodgeGem = 4, DodgeMove = 8)
    ENUM_IN_CLASS(SpecialStatType, None = 0, CritGems = 1, CritMoves = 2, CritDMGGems = 4, CritDMGMoves = 8, HPIncrease = 16)

    // What is offered, in this order.
    static constexpr GemType gemTypeList[] = {
        GemType::Black, GemType::Red, GemType::Blue, GemType::Green, GemType::Yellow, GemType::Purple, GemType::Rainbow};
    static constexpr DefenseStatType defenseList[] = {
        DefenseStatType::DefenseGem, DefenseStatType::DefenseMove, DefenseStatType::DodgeGem, DefenseStatType::DodgeMove};
    static constexpr SpecialStatType criticalList[] = {
        SpecialStatType::CritGems, SpecialStatType::CritMoves, SpecialStatType::CritDMGGems, SpecialStatType::CritDMGMoves};
    static constexpr int RAINBOW_GEM_VALUE = 128; // stands for gems of all colours, which is no colour by itself

    RuneFilterManager_R48();

    // Each finds the runes anew.
    void SelectOffenseGem(int place, bool state) { Choose(selectedOffenseGemColors, GetGemValue(gemTypeList[place]), state); }
    void SelectOffenseMove(int place, bool state) { Choose(selectedOffenseMoveColors, GetGemValue(gemTypeList[place]), state); }
    void SelectDefenseStat(int place, bool state) { Choose(selectedDefenseStats, int(defenseList[place]), state); }
    void SelectBoostedType(BuffParamType type, bool state) { Choose(selectedBoostType, int(type), state); }
    void SelectSpecialEffectStat(SpecialStatType stat, bool state) { Choose(selectedSpecialEffects, int(stat), state); }
    void SelectRarityStat(RuneRarity rarity); // a second time takes it away
    void SelectTierStat(int tier);
    void ClearAll();

    bool GetActiveStateOfOffenseGem(int place) const { return (selectedOffenseGemColors & GetGemValue(gemTypeList[place])) != 0; }
    bool GetActiveStateOfOffenseMove(int place) const { return (selectedOffenseMoveColors & GetGemValue(gemTypeList[place])) != 0; }
    bool GetActiveStateOfDefenseStat(int place) const { return (selectedDefenseStats & int(defenseList[place])) != 0; }
    bool GetActiveStateOfCriticalStat(int place) const { return (selectedSpecialEffects & int(criticalList[place])) != 0; }
    bool GetActiveStateOfBoostedType(BuffParamType type) const { return (selectedBoostType & int(type)) != 0; }
    bool GetActiveStateOfHPIncreaseStat() const { return (selectedSpecialEffects & int(SpecialStatType::HPIncrease)) != 0; }
    bool GetActiveStateOfRarityStat(RuneRarity rarity) const { return selectedRarityList.Contains(rarity); }
    bool GetActiveStateOfTierStat(int tier) const { return selectedStarList.Contains(tier); }
    bool IsEmpty() const; // nothing is asked for

    int GetCanSellResultNumber() const { return canSellFilterResult.Count(); }
    List<std::string> GetAllRuneIDListResult() const;
    List<std::string> GetCanSellRuneIDListResult() const;
    List<Ptr<RuneItem_R39>> GetAllRuneListResult() const;
    List<Ptr<RuneItem_R39>> GetCanSellRuneListResult() const; // those on no belt

private:
    struct Offer { // what a rune has of that which was asked for
        int gems = 0, moves = 0, defense = 0, special = 0;
        bool hasBoost = false;
    };
    static int GetGemValue(GemType gem) { return gem == GemType::Rainbow ? RAINBOW_GEM_VALUE : int(gem); }
    void Choose(int& chosen, int bit, bool state);
    void SearchBuffRunes();
    bool Matches(const RuneItem_R39& rune) const;
    void Count(const BuffRuneEffectData& effect, Offer& offer) const;

    // Sets of bits
    int selectedOffenseGemColors = 0, selectedOffenseMoveColors = 0, selectedDefenseStats = 0, selectedSpecialEffects = 0;
    int selectedBoostType = 0;
    List<RuneRarity> selectedRarityList;
    List<int> selectedStarList;
    Map<std::string, Ptr<RuneItem_R39>> allFilterResult, canSellFilterResult;
    Ptr<BeltRuneManager_R39> beltRuneManager;
};
