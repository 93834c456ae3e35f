#pragma once
#include "pvp/cards/CardLineUp.h"

class CSSTourDataBase_R48;

// The best line-up that a roster has for these places: those that ask for somebody special are filled first, the hardest to please
// before the others. Nobody is moved by it. Stars of a contest that pays just now go before stronger ones.
//
//     const LineUpFilling plan = LineUpFilling::Plan(lineup, PlayerInfoScript::Resources().Wrestlers, cssTourData);
struct LineUpFilling {
    static LineUpFilling Plan(
        const CardLineUp& lineup, const List<Ptr<WrestlerItem>>& roster, const Ptr<CSSTourDataBase_R48>& contest = nullptr);

    CardLineUp::Team team;
    bool leavesInjuredOut = false; // somebody would fit, but for his health
};
