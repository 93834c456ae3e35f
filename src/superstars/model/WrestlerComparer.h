#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Forward.h"

ENUM(SortTypeEnum, Talent = 0, Level, GemFocus, Rarity, Era, Newest, MaxLevel, CollectionID, Entourage, Skin, WrestlerGroup, Favorites,
    InUse, HP, ATK, RCV, LCK, PWR, AGI, TEC, RES, CHT, SlotShape, WrestlerToRecruit, AbilityColor, TrainingPoint,
    TrainingPointForMoveUpgrade, SellValue, Shard, Strap, Name, ClassTier, Count)

// One rule by which superstars are sorted.
class SortEntry {
public:
    explicit SortEntry(SortTypeEnum type = SortTypeEnum::Count, bool reversed = false) : SortType(type), Reversed(reversed) {}
    explicit SortEntry(const Value& record);
    Value SaveToDict() const { return ValueMap{{"Sort", int(SortType)}, {"Rv", Reversed}}; }

    SortTypeEnum SortType;
    bool Reversed;
};

// Sorts superstars: each rule decides where those before it find no difference.
class WrestlerComparer {
public:
    explicit WrestlerComparer(List<Ptr<SortEntry>> rules) : m_rules(std::move(rules)) {}
    void Sort(List<Ptr<WrestlerItem>>& superstars) const;
    int Compare(const WrestlerItem& a, const WrestlerItem& b) const; // below 0: a comes first

private:
    List<Ptr<SortEntry>> m_rules;
};
