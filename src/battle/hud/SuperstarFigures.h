#pragma once
#include "battle/rules/PlayerState.h"

// The numbers of one superstar as players read them. In a battle they are the combatant's; the server's own win over what the game
// computes. Before one they are what the buffs promise.
class SuperstarFigures {
public:
    using Pair = PlayerStatsModified::Pair; // for gems and for moves

    static constexpr GemType kColors[] = {GemType::Black, GemType::Red, GemType::Blue, GemType::Green, GemType::Yellow, GemType::Purple};

    struct Defence {
        PerGem<float> flat, percent; // a percent value is a fraction
    };
    struct Health {
        int now = 0, full = 0;
    };

    SuperstarFigures(Ptr<WrestlerItem> wrestler, bool isOpponent);

    Health ReadHealth() const; // changes during a battle
    void Add(const BuffData&); // one after the other, then the rest at once:
    void Finish();

    bool isKnown = true;                // false in a battle without that combatant
    PerGem<int> damage;                 // of one gem
    Pair critChance, critDamage, dodge; // percent
    Defence gems, moves;
    PerGem<float> startCharge; // of moves of that colour

private:
    static void AddDefence(Defence& defence, const BuffData& buff);
    void Scale(Defence& defence, void (WrestlerItem::*scale)(float&, GemType, bool) const) const;
    void ReadCombatant(const Ptr<PlayerState>& inRing);
    void PromiseDamageOfPartner(const PlayerState& partner);
    void PromiseDamage();
    int ClassAdvantage(bool isStrong) const;
    Ptr<PlayerState> Combatant() const; // also one who waits in the corner; none outside a battle

    Ptr<WrestlerItem> m_wrestler;
    bool m_isOpponent = false;
};
