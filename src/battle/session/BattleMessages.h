#pragma once
#include "engine/core/Enum.h"

// What a battle says on the message bus; its values are the keys there. 30001 and 31000 are both intents and steps.
ENUM(ServerActions, Invalid = 10000, Connect, Connected, Disconnected, SendMessage, ReceiveMessage, Close, Error, ReceiveBattleData,
    ReceiveClose, Total)

// The player's intents and the battle's own requests: keys of the message bus and types of battle frames.
ENUM(UserActions, Invalid = 20000, SwapGems, GameStart, ViewAbility, UseAbility, Quit, Resurrect, AbilityUserInputConfirm, ShowGemHint,
    UseConsumable, SwitchTag, Victory, ExtendIdleTime, Ping, GetLastMessage, UpdateBossBattleUI, UpdateSetupScreenInfo, PrepareBossBattle,
    UseBossBreaker, GiveUpBossBattle, ReconnectBossBattle, FinishedIntroAnim, StartBossBattle, PingBBTeammate, SetBossActionEnded,
    SetPlayerActionEnded, ForceEndBossBattle, DebugBossBattleTimeout, OnAppPause, PlayerDisconnected, OnAppFocus, ReconnectNormalBattle,
    FinishedProcessActions = 21001, DebugFillAbilityMeter = 29001, DebugHealPlayerIndex, DebugDamagePlayerIndex, DebugMovePinMeter,
    DebugChangeGemType, DebugTagReady, DebugFillAbilityMeterBySlot, DebugAddBuffEffect, DebugMakePlayerInvincible,
    DebugMakePlayerNotInvincible, DebugMakeOpponentInvincible, DebugMakeOpponentNotInvincible, DebugModify_CritOrDodge_GemOrMove_Chance,
    DebugSelectGemModifierPlayerAndOpponent, ServerException, DebugAddShield, DebugShuffleBoard, DebugFakeScaleExtraTurn,
    DebugAddCountLootGem, DebugChangeSCGTurnForPlayerAndOpponent, DebugCheatWinOrLoseBattle, BattleTimeout, DebugDecreaseBossDamage,
    DebugBreakBossShield, DebugGetGemBoardServer, DebugNextActionStuck, DebugNextActionNRE, DebugNextActionNREInClient,
    BossBattleReady = 30001, ServerSendAction = 31000, UseAutoPlay = 58001, Total)

inline constexpr UserActions kFirstFrame{1}; // the server begins a battle, or greets a game that is back

// What the battle server has the client show.
ENUM(Steps, Invalid = 30000, StepDone, ReceiveBattleData, InitBattle, SetState, PlayIntroAnim, PlaySSMoveAnimation = 31000,
    PlaySSAttackAnimation, PlaySSPinAnimation, PlaySSTagAnimation, PlayForceTagAnimation, PlayPinSaveAnimation, CheckMiscGenderTagAnimation,
    PlayPinKickoutAnimation, PlayBossMoveAnimation, PlayBossBreakerAnimation, SwapBlocks = 32000, FillBoard, DestroyBlock, PinMoveMeter,
    DropBlocks, FillAbilityMeter, SpawnBlock, ViewGem, PinKickout, PinStartPin, PinPinning, PinHPChange, SetHP, SwitchTurn, OnVictory,
    ShowResurrectionPopup, Delay, ShuffleBoard, ForceEndTurn, ShowGemHint, ClearAbilityMeter, ShowLootBoxAnim, TriggerGemMatchEffect,
    CreateGemColor, BreakGemModifier, PlayPremove, SkipTurn, OnResurrect, PlayingMoveDone, UndoSwapBlocks, UpdateTagCounter,
    UpdatePinCounter, GenericSubmission_Start, GenericSubmission_Break, GenericSubmission_Tap, GenericSubmission_ShowBanner, GetGemDamage,
    GetPlayerStats, AddBattleScore, RandomizeBlocks, FlipGemBoard, InitHP, SetShield = 32043, UpdateShieldProgressBar,
    UpdateSurvivalTurnCounter, TriggerUseConsumable, ShowHealthBarDamageText, ScoringMatchPinWinCountdown, TriggerScoringMatchWin,
    TriggerProcbaseEffect, UndoInvalidSwap, GetBossBreakerBuff, SetAbilityMP, SetWGTEndBattleTime, InvalidResurrectAction,
    InvalidBossAction, SendAnalytics = 32222, TurnBoostMessage = 33000, KickoutDamageStatusMessage, StartBattleMessage,
    ShowReflectDamageStatusMessage, ShowShieldTriggeredMessage, ShowGemDamageReductionStatus, HideEffectExtraTurnBattleMessage,
    ShowEffectExtraTurnBattleMessage, Show5MatchExtraTurnEffect, ShowActiveEffectExtraTurnR39, BattleMessagePlayTextFX,
    ShowDamageOrHealIndicator, ShowExtraTurnBanner, ShowBoostIconMessage_R41, ShowDamageCappingStatus, ShowMPDeductStatus,
    ShowMoveDamageReduction, UpdateGemColorIcon, UpdateAllCreateGemColorIcon, MatchDirection = 34000, SpawnSCGTurnCountVFX,
    SpawnSCGTurnEndVFX, TriggerSnowfallEffectVFX, ShowFillAbilityTextEffect, ShowAbilityUserInput = 36001, UseAbility, ShowStampEffect,
    ShowStampEffectNonBoard, PZBlockChangeGemType = 36010, PZBlockSetOwner, PlayerAIConfirmUseAbility, PZBlockSetGemModifier,
    UpdateGemModCounter, BoardSwapColumn, BoardSwapRow, ShowKickOut, ModifyCountdown, DestroyStampsOnBoard, InstantiateGemMatchFX,
    ShowBleedEffect, ShowRecurringEffect, ShowDamageBooseEffect, PZBlockSetGemModifier_ChanceToCreateGemMod, UpdateNextBossAttack = 37001,
    UpdateTeammateHPBar, SetBossShield, UpdateDeadPopup, UpdateCurrentBossAttack, SetFreezeMove, LastBossAction, UpdateHP, SetBossDebuffMP,
    SetBossDebuffStats_MaxHp, SetBossDebuffStats_MoveDmg, SetBossDebuffStats_GemDmg, UpdateBossBreakerBuffDuration, SetBossBuffStats,
    UpdateRealtimeBossDamage, UpdateAccoladePostMatch, SetPlayerDamageLimiter, SetBossConsumable, UpdateBBReduceDebuffEffect,
    RestoreBossState = 38000, RestorePlayerState, RestoreTeammateInfo, RestoreTurnTimer, RestoreGemBoardInfo, RestoreSetHP,
    RestoreSetTurnIndex, RestoreBattleSetupState, RestoreAbilityMetter, UpdateBossBattleHP = 40000, SubStep_SetBossShield, InitTeammate,
    UpdateTeammateState, UpdatePlayerActionBarTimer, UpdateBossActionBarTimer, UpdateTeammateBBState, BossBattleTimeout, DummyInvalidAction,
    UseAbilityInvalid, OnUseBossBreaker, OnReceivedBBRequest, SetBossResurrectHP, OnBossResurrect, OnGiveUpBossBattle,
    ShowBossHealthBarDamageText, OnTeammateResurrect, ModifyPlayerActionBarTimer, AddBossBreakerBuff, RemoveFreezeMove,
    UpdateTeamBreakShield, Sub_UndoInvalidSwap, UpdatePlayerHP, Sub_ShowHealthBarDamageText, OnApplyBossBreakerEffect, ShowBBSpeedUpVFX,
    ShowBBExtraTimeVFX, ShowBBUnFreezeMoveVFX, ShowBBDispelBuffVFX, ShowBBDispelShieldVFX, SubStep_GetGemDamage, SubStep_GetPlayerStats,
    UpdateServerTime, Sub_UpdateBossShieldTurn, UpdateReconnectTimeLeft, Sub_UpdateRealtimeBossDamage, Sub_UpdateBBReduceDebuffEffect,
    Sub_SetBossBuffStats, Sub_BBRemoveStatsBuff, Sub_UpdateBossBreakerBuffDuration, ShowBBRageVFX, TotalSubSteps, Total)

// Messages outside battles.
ENUM(CommonActions, NetworkReachabilityChanged = 500)
