#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Text.h"
#include "engine/core/Value.h"
#include "superstars/Forward.h"
#include <optional>

class PlayerState;

ENUM(SortTypeEnum, Talent = 0, Level, GemFocus, Rarity, Era, Newest, MaxLevel, CollectionID, Entourage, Skin, WrestlerGroup, Favorites,
    InUse, HP, ATK, RCV, LCK, PWR, AGI, TEC, RES, CHT, SlotShape, WrestlerToRecruit, AbilityColor, TrainingPoint,
    TrainingPointForMoveUpgrade, SellValue, Shard, Strap, Name, ClassTier, Count)

class SortEntry;

// Sorts superstars: each entry decides where those before it find no difference, and at the end the newest comes first.
//
//     WrestlerComparer({New<SortEntry>(SortTypeEnum::Talent)}).Sort(superstars);
class WrestlerComparer {
public:
    struct SortFunction {
        // What a superstar is sorted by: a number, the smallest first, or a text. A sort asks for it once for each superstar.
        struct CompareFunction {
            double (*number)(const Ptr<WrestlerItem>&) = nullptr;
            std::string (*text)(const Ptr<WrestlerItem>&) = nullptr;
            int (*compareTexts)(std::string_view, std::string_view) = &CompareLinguistic;

            int operator()(const Ptr<WrestlerItem>& first, const Ptr<WrestlerItem>& second) const; // below 0: the first comes first
        };
        CompareFunction Function;
        bool Reversed = false;
    };
    using CompareFunction = SortFunction::CompareFunction;

    explicit WrestlerComparer(const List<Ptr<SortEntry>>& entries);
    int Compare(const Ptr<WrestlerItem>& first, const Ptr<WrestlerItem>& second) const;
    void Sort(List<Ptr<WrestlerItem>>& superstars) const; // empty places go to the end

    static std::optional<CompareFunction> GetCompareFunction(SortTypeEnum type);     // none for what superstars cannot be sorted by
    static Ptr<PlayerState> GetDummyPlayerState(const Ptr<WrestlerItem>& superstar); // as it would enter a battle

    static const CompareFunction Newest, Alphabetical, Talent, SortByAlphabet, SortByClassTierPriority, Shard, Strap, TrainerSort, SkinSort,
        Rarity, Level, MaxLevel, CollectionID, WrestlerGroup, Era, Favorites, InUse, HP, ATK, PWR, AGI, TEC, RES, CHT, Gem;

private:
    List<SortFunction> mSortFunctions;
};

// One rule by which superstars are sorted.
class SortEntry {
public:
    explicit SortEntry(SortTypeEnum type = SortTypeEnum::Count, bool reversed = false) : SortType(type), Reversed(reversed) {}
    SortEntry(const WrestlerComparer::CompareFunction& order, bool reversed) : Reversed(reversed), compareFunctionOverride(order) {}
    explicit SortEntry(const Value& record) { Deserialize(record); }
    void Deserialize(const Value& record);
    Value SaveToDict() const { return ValueMap{{"Sort", int(SortType)}, {"Rv", Reversed}}; }

    std::string GetName() const { return GetName(SortType); }
    static std::string GetName(SortTypeEnum type); // empty for what players cannot choose
    std::string GetDirectionLabel() const { return GetDirectionLabel(SortType, Reversed); }
    static std::string GetDirectionLabel(SortTypeEnum type, bool reversed);
    static bool GetDirection(SortTypeEnum type, bool reverse); // true: the arrow is turned round

    SortTypeEnum SortType = SortTypeEnum::Count;
    bool Reversed = false;
    std::optional<WrestlerComparer::CompareFunction> compareFunctionOverride; // in place of the type's; it is not saved
};
