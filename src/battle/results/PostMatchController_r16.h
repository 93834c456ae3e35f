#pragma once
#include "core/Singleton.h"

class LKBattleReward;
class Value;

// The panel after a battle, which reveals what it has brought.
class PostMatchController_r16 : public Singleton<PostMatchController_r16> {
    COMPONENT(PostMatchController_r16, Singleton<PostMatchController_r16>)
public:
    void CacheRBEProgressData(const Value& progress);
    void CacheMentorReward(const Value& bonuses);
    void MatchResultReceivedR46(); // all results of a match in a server book are there

    bool isVictory = false;
    Ptr<LKBattleReward> pvpReward;
};

// Gives the panel what contest superstars have earned.
void ParseCSSReward_R44(const Value& rewards, PostMatchController_r16& panel);
