#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"

class BattleScore;
class BattleScoreData;
class Sprite;

// Keeps the score of a battle that is won by points. The battle server says what has scored.
class BattleScoreManager : public Singleton<BattleScoreManager> {
    COMPONENT(BattleScoreManager, Singleton<BattleScoreManager>)
public:
    Ptr<BattleScore> currentBattleScore; // none in other battles; stays for the results and the map
    static Ptr<BattleScore> Score() { return HasInstance() ? Instance()->currentBattleScore : nullptr; }
    static bool IsScoringMatch();

    void BeginBattle();                                          // a new tally, when the chosen quest asks for one
    void ApplyScore_R50(std::string_view step, Callback<> done); // "method id,count"

    // How a rule is shown: an on-demand picture, empty without one, and for rules about gem modifiers their sprite.
    static std::string GetODLPathForRosterFilter(const BattleScoreData& rule, Ptr<Sprite>& specificSprite);
    static std::string GetMethodTitle(const BattleScoreData& rule);
};
