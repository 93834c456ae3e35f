#pragma once
#include "battle/rules/BoostQuery.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "items/belts/RuneData.h"

class BeltBonusData;
class BeltSlot_R39;
class BeltTemplateData;

// A belt with its runes, as somebody owns it.
class BeltItem_R39 {
public:
    explicit BeltItem_R39(const Value& record) { NOT_BUILT(); }
    explicit BeltItem_R39(const BeltTemplateData& row) { NOT_BUILT(); }

    std::string ID, Name, Rarity, BeltBonusString;
    List<std::string> Group;                         // who may wear it
    Ptr<BeltBonusData> beltBonus;                    // may be none
    List<std::pair<Ptr<RuneSetData>, int>> RuneSets; // and how often each is complete
    List<Ptr<BeltSlot_R39>> Slots;
    void ApplyBeltSlots(const List<Ptr<BeltSlot_R39>>& slots) { NOT_BUILT(); }
    // The buff of the belt itself, and when asked for those of its rune sets and runes.
    BuffList GetBuffData(bool includeRuneSet, bool includeRune) const
    {
        NOT_BUILT();
        return {};
    }
};
