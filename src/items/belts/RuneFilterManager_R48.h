#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class RuneItem_R39;
class BuffRuneEffectData;

// What the player looks for among buff runes. A rune has to offer all the chosen colours and stats, and has one of the chosen
// rarities and tiers; what is not asked for counts as met.
class RuneFilterManager_R48 : public Shared {
public:
    enum Kind { OffenseGem, OffenseMove, Defense, Boost, Special, Rarity, Tier, kKinds };
    enum DefenseStatType { DefenseGem = 1, DefenseMove = 2, DodgeGem = 4, DodgeMove = 8 };
    enum SpecialStatType { CritGems = 1, CritMoves = 2, CritDMGGems = 4, CritDMGMoves = 8, HPIncrease = 16 };
    static constexpr int RAINBOW_GEM_VALUE = 128; // stands for gems of all colours, which is no colour by itself

    // Colours are those of GemType, boosts of BuffParamType; of the latter one at most is chosen. A rarity or tier counts as the
    // bit at its place.
    void Select(Kind kind, int bit, bool state);
    bool IsSelected(Kind kind, int bit) const { return (m_selected[kind] & bit) != 0; }
    void ClearAll();

    const List<Ptr<RuneItem_R39>>& GetAllRuneListResult() const { return allFilterResult; }
    const List<Ptr<RuneItem_R39>>& GetCanSellRuneListResult() const { return canSellFilterResult; } // those on no belt

private:
    void SearchBuffRunes();
    bool Matches(const RuneItem_R39& rune) const;
    void Count(const BuffRuneEffectData& effect, int (&offered)[kKinds]) const;

    int m_selected[kKinds] = {};
    List<Ptr<RuneItem_R39>> allFilterResult, canSellFilterResult;
};
