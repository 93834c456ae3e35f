#pragma once
#include "core/Singleton.h"
#include "engine/core/Completion.h"

// Presents the battle server's animation steps: notes in the battle's state what they say, starts the fight's animation, and
// calls back when that has ended.
class SSBattleAnimationManager_R50 : public Singleton<SSBattleAnimationManager_R50> {
    COMPONENT(SSBattleAnimationManager_R50, Singleton<SSBattleAnimationManager_R50>)
public:
    // Fields are separated by commas. Sides are 0 for the player's and 1 for the opponent's.
    void DoPlayMoveSlot(const std::string& data, Completion<> done);               // side, ability slot, damage, dodged, critical
    void DoPlayAttackAnimation(const std::string& data, Completion<> done);        // side, combo count, damage, dodged, critical
    void DoPinPlayer(const std::string& data, Completion<> done);                  // side that pins
    void DoPlayPinKickoutAnimation(const std::string& data, Completion<> done);    // side that breaks the pin
    void DoPlayPremove(const std::string& data, Completion<> done);                // place in the battle's `Players`
    void PlayBossAnimation(const std::string& data, Completion<> done);            // move, group, damage, dodged, critical, normal
    void PlayBossBreakerAnimation(const std::string& data, Completion<> done);     // damage, dodged, critical
    void PlayBossEliminationAnimation(const std::string& data, Completion<> done); // winning side; in boss battles only
};
