#pragma once
#include "engine/core/Enum.h"

// Whose turn it is in a running battle, and what the battle waits for. P1 is the user's side.
ENUM(GameState, None = 0, WaitForIntro = 6, IdleP1Turn = 17, P1Turn = 18, P1AbilityUserInput = 25, IdleP2Turn = 34, P2Turn = 35,
    P2AbilityUserInput = 42, P1Defeated = 43, P1TurnLose = 44, P2Defeated = 45, P2TurnLose = 46, HealthCountdown_LootCascade = 50,
    WaitForRetry = 51)

// What has ended a battle.
ENUM(OutcomeTrigger, none = 0, finisher, ability, match, quit, timeout, debug_menu)

// How many notches the pin meter has.
ENUM(PinMeterNotchCountType, Notches_9 = 0, Notches_11, Notches_21, Notches_23, Notches_25, Notches_27, Notches_29, Notches_31, Notches_41,
    Notches_51)
