#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/model/WrestlerEffectDataHelper.h"
#include <optional>

class BeltItemOpponent;
class MomentPosterBoostItem;
class Trainer;
class Value;
enum class GenderType;

// Tournaments tell all about an opponent; invasions tell less, and may leave out most of it.
enum class OpponentSource { Versus, Invasion };

// A move or badge of an opponent.
class LKOpponentItemInfo {
public:
    static Ptr<LKOpponentItemInfo> FromText(std::string_view text); // "id:level"; none for anything else

    std::string ID;
    int level = 0;
};

// One superstar of another player, as the server describes it.
class LKOpponentWrestlerData {
public:
    // All but belt, runes and posters, which each mode adds by its own rules. Throws when the record lacks what it must have.
    static Ptr<LKOpponentWrestlerData> Read(const Value& record, OpponentSource source);
    GenderType Gender() const; // Universal for one that the table lacks

    std::string ID;
    int level = 0;
    int StartedRarity = 0; // 0: not told; -1: unreadable
    List<Ptr<LKOpponentItemInfo>> badges, cards;
    std::optional<List<Ptr<Trainer>>> trainers;
    List<std::string> skin_owned;
    std::string skinVisualID;
    int skinBoostCount = 0;
    Ptr<BeltItemOpponent> beltItemOpponent;
    std::optional<List<Ptr<MomentPosterBoostItem>>> MomentPosterBoostItems;
    int hp = 0; // in invasions
    int talent = 0;

    // Effects of belt and runes, as texts by where they come from.
    void SaveEffectData(std::string text, EffectSource source) { m_effects.Make(source).push_back(std::move(text)); }
    List<Ptr<WrestlerEffectDataHelper>> GetWrestlerEffectsData() const;

private:
    Map<EffectSource, List<std::string>> m_effects;
};
