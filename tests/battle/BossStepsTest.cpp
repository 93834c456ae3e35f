/*
 * Plays rigged boss battles against the test server and checks that the named steps were really
 * carried out. Play listens on the bus for finished steps and collects them, while Act does once a
 * second what a player might do. A battle goes on until nothing more is awaited or the time is up,
 * and giving up comes last because it ends the battle. The table at the end pairs each setup with
 * its steps.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BossBreakerStateManager.h"
#include "battle/hud/ScoutBoss_Battle_Dead_Popup.h"
#include "battle/hud/ScoutBoss_Teammate_UIManager.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "tests/app/HomeFixture.h"

#include <set>

// Battles against a boss as they are played: each line sets one up, and names what must have been seen in it.
struct BossMatch {
    const char *name, *setup;
    // The order does not matter and neither do further steps: each of these has to be seen at
    // least once.
    std::vector<Steps> steps;
    int restraint = 0; // so many turns of the boss pass before the player uses his breaker
};

class BossSteps : public HomeFixture, public testing::WithParamInterface<BossMatch> {
protected:
    void Play(const BossMatch& match)
    {
        std::set<Steps> seen;
        const BusHandler onDone = [&](const BusMessage& message) {
            if (const auto* const step = message.data.Try<Ptr<PlayedStep>>()) seen.insert(Steps((*step)->step));
        };
        const std::string key = std::to_string(int(Steps::StepDone));
        // Listening begins before the battle does, or the steps that set it up would be missed.
        Bus::Add(key, onDone);
        server.NextBattle(match.setup);
        // This is the consumable that Act uses by its index, 0.
        PlayerInfoScript::Player().SelectedConsumableIDs = {"Smelling_Salts"};
        MeetBoss();

        const auto isMissing = [&](Steps step) { return !seen.contains(step); };
        // Giving up is the test's own doing after the loop. If it were awaited here, such a match
        // would always run its full 240 seconds.
        const auto isStillToCome = [&](Steps step) { return isMissing(step) && step != Steps::OnGiveUpBossBattle; };
        constexpr int kLongest = 240; // s
        int second = 0;
        for (; second < kLongest && std::ranges::any_of(match.steps, isStillToCome); ++second) {
            Act(match, second);
            Seconds(1);
        }
        if (std::ranges::find(match.steps, Steps::OnGiveUpBossBattle) != match.steps.end()) GiveUp();
        for (const Steps step : match.steps) EXPECT_FALSE(isMissing(step)) << NameOf(step);
        // The handler refers to local variables, so it must not stay on the bus after this method.
        // That is why the checks above are EXPECT, which go on after a failure, and not ASSERT.
        Bus::Remove(key, onDone);
    }

    void Act(const BossMatch& match, int second)
    {
        const Ref<LKGame_R50> game = LKGame_R50::Instance();
        const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
        const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
        // While the scene loads there is no game or hud yet, and after the end there is nothing
        // left to do; the session is touched only past this point.
        if (!game || !hud || game->isMatchOver) return;
        // A boss's turn is counted as it begins, not for each second that it lasts.
        if (session->isBossTurn && !m_wasBossTurn) {
            ++m_bossTurns;
            // A swap sent in the boss's turn is there to be refused; Round2 waits for the steps
            // that undo one.
            game->SendEventMessage(UserActions::SwapGems, std::string("0,0,1,0")); // the finger was too late
        }
        m_wasBossTurn = session->isBossTurn;
        if (ScoutBoss_Battle_Dead_Popup::HasInstance()) ScoutBoss_Battle_Dead_Popup::Instance()->OnClickReviveButton();
        // With a restraint of 0 the button is pressed from the start, and after that every second,
        // so a press that comes too early is simply repeated.
        if (m_bossTurns >= match.restraint) hud->OnClickPlayerBossbreakerButton();
        // This second comes once in a battle. If the game is not there yet, the consumable stays
        // unused.
        if (second == 3) game->SendEventMessage(UserActions::UseConsumable, std::string("0"));
        // Seconds 1, 5, 9 and so on leave the steps of one move time to play out before the next
        // is asked for.
        if (second % 4 == 1 && hud->HasActionTime() && game->IsPlayerAlive())
            game->SendEventMessage(UserActions::UseAutoPlay, std::string());
    }

    static void GiveUp()
    {
        LKGame_R50::Instance()->SendEventMessage(UserActions::GiveUpBossBattle, std::string());
        EXPECT_TRUE(Reaches("frontEnd_main_menu_root", 60));
    }

private:
    // Each match gets a fixture of its own, so both start afresh.
    int m_bossTurns = 0;
    bool m_wasBossTurn = false;
};

TEST_P(BossSteps, SLOW_AreSeenInPlay) { Play(GetParam()); }

static std::vector<BossMatch> Matches()
{
    using enum Steps;
    // The restraint gives the boss time to do what a breaker is to undo. Knife, for one, lets a
    // turn pass in round 4, the round in which Round4 expects a shield, so that there is one to
    // dispel. Asked holds the breaker back for nine turns, so that a request for it can arrive
    // first.
    return {
        // What the boss does
        {"Round2", R"({"seed": 7, "turn": 10, "round": 2})",
            {InitTeammate, UpdateServerTime, UpdatePlayerActionBarTimer, UpdateBossActionBarTimer, UpdateNextBossAttack, UndoInvalidSwap,
                PlayBossMoveAnimation, SetBossConsumable, UpdateTeammateHPBar, LastBossAction, ShowHealthBarDamageText, SetFreezeMove,
                UpdateRealtimeBossDamage, Sub_UpdateRealtimeBossDamage, UpdateBossBattleHP, UpdateTeammateState, UpdateTeammateBBState,
                TriggerUseConsumable, InvalidBossAction, Sub_UndoInvalidSwap, OnGiveUpBossBattle}},
        {"Round4", R"({"seed": 7, "turn": 10, "round": 4})",
            {SetBossShield, SubStep_SetBossShield, UpdateTeamBreakShield, Sub_UpdateBossShieldTurn, SetBossDebuffStats_GemDmg,
                SetBossDebuffMP}},
        {"Round6", R"({"seed": 7, "turn": 10, "round": 6})",
            {SetBossBuffStats, Sub_SetBossBuffStats, SetPlayerDamageLimiter, SetBossDebuffStats_MaxHp, UpdateHP, SetBossDebuffStats_MoveDmg,
                UpdatePlayerHP}},
        // Breakers
        {"Fury", R"({"seed": 7, "turn": 12, "meters": 1, "breakers": ["BB_Defensive", "BB_Aggressive", "BB_Chaotic"]})",
            {OnUseBossBreaker, PlayBossBreakerAnimation, SetShield, ShowBBRageVFX, OnApplyBossBreakerEffect, AddBossBreakerBuff,
                UpdateBossBreakerBuffDuration, GetBossBreakerBuff, OnTeammateResurrect, Sub_ShowHealthBarDamageText, SubStep_GetGemDamage,
                SubStep_GetPlayerStats}},
        {"Ice", R"({"seed": 7, "turn": 14, "round": 3, "meters": 1, "breakers": ["BB_Focused", "BB_Window", "BB_Coffee"]})",
            {ShowBBExtraTimeVFX, ModifyPlayerActionBarTimer, ShowBBUnFreezeMoveVFX, RemoveFreezeMove, Sub_UpdateBossBreakerBuffDuration,
                ShowBBSpeedUpVFX},
            /*restraint=*/1},
        {"Vacuum", R"({"seed": 7, "turn": 10, "round": 5, "meters": 1, "breakers": ["BB_Vacuum"]})",
            {Sub_BBRemoveStatsBuff, ShowBBDispelBuffVFX, Sub_UpdateBBReduceDebuffEffect, UpdateBBReduceDebuffEffect}, /*restraint=*/2},
        {"Knife", R"({"seed": 7, "turn": 20, "round": 4, "meters": 1, "breakers": ["BB_Cutter"]})", {ShowBBDispelShieldVFX},
            /*restraint=*/1},
        {"Asked", R"({"seed": 7, "turn": 20, "meters": 1})", {OnReceivedBBRequest}, /*restraint=*/9},
        // Those who fall, and those who leave
        {"Fallen", R"({"seed": 7, "turn": 5, "health": [1, 100], "force": ["fall", "rise"]})",
            {UpdateDeadPopup, OnBossResurrect, SetBossResurrectHP, ShowBossHealthBarDamageText, OnTeammateResurrect}},
        {"Away", R"({"seed": 7, "turn": 5, "force": ["leave"]})", {UpdateReconnectTimeLeft}},
        {"Cut", R"({"seed": 7, "cut": 20})",
            {RestoreBattleSetupState, RestoreTeammateInfo, RestoreGemBoardInfo, RestoreSetHP, RestoreAbilityMetter, RestoreBossState,
                RestorePlayerState, RestoreTurnTimer, RestoreSetTurnIndex}},
        {"Late", R"({"seed": 7, "time": 10})", {BossBattleTimeout}},
        {"Won", R"({"seed": 7, "health": [100, 1]})", {OnVictory}},
        {"Finisher", R"({"seed": 7, "meters": 1, "moves": ["Finisher101"]})", {PlayPremove, PlaySSMoveAnimation}},
    };
}
// The names become part of the test names, so they must be unique and made of letters and digits
// only.
INSTANTIATE_TEST_SUITE_P(, BossSteps, testing::ValuesIn(Matches()), [](const auto& info) { return std::string(info.param.name); });
