#pragma once
#include "battle/rules/BoostQuery.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class BeltTemplateData;

// A belt with its runes, as somebody owns it.
class BeltItem_R39 {
public:
    // The buff of the belt itself, and when asked for those of its rune sets and runes.
    BuffList GetBuffData(bool includeRuneSet, bool includeRune) const
    {
        NOT_BUILT();
        return {};
    }
};

// The belt of an opponent's superstar, with its buffs ready.
class BeltItemOpponent {
public:
    explicit BeltItemOpponent(const BeltItemOpponent* source) : item(source ? source->item : nullptr) {}
    // As the campaign's tables describe it; with the buffs of the belt, its rune sets and runes.
    explicit BeltItemOpponent(const BeltTemplateData& row) { NOT_BUILT(); }

    Ptr<BeltItem_R39> item;
    int TalentBoost = 0;
    BuffList ListBuff;
};

// The player's belts and runes.
class BeltRuneManager_R39 {
public:
    Ptr<BeltItem_R39> GetSsBelt(const WrestlerItem& wrestler) const
    {
        NOT_BUILT();
        return nullptr;
    }
};
