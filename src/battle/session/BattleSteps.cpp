#include "battle/session/BattleSteps.h"

#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"

#include <unordered_map>

// ---- The table

// In the order of their numbers.
static const List<StepRow>& Rows()
{
    using enum Steps;
    using enum StepEnd;
    using enum StepGate;
    static const List<StepRow> rows = {{Invalid, AtOnce}, {StepDone, AtOnce}, {ReceiveBattleData, AfterSecond}, {InitBattle},
        {SetState, AtOnce}, {PlayIntroAnim, AtOnce},

        {PlaySSMoveAnimation, Shown, None, 0.5f}, {PlaySSAttackAnimation}, {PlaySSPinAnimation}, {PlaySSTagAnimation},
        {PlayForceTagAnimation}, {PlayPinSaveAnimation}, {CheckMiscGenderTagAnimation}, {PlayPinKickoutAnimation},
        {PlayBossMoveAnimation, Shown, None, 0.5f}, {PlayBossBreakerAnimation},

        {SwapBlocks}, {FillBoard}, {DestroyBlock}, {PinMoveMeter}, {DropBlocks}, {FillAbilityMeter}, {SpawnBlock}, {ViewGem, AfterSecond},
        {PinKickout}, {PinStartPin}, {PinPinning}, {PinHPChange}, {SetHP}, {SwitchTurn}, {OnVictory}, {ShowResurrectionPopup, AtOnce},
        {Delay}, {ShuffleBoard}, {ForceEndTurn}, {ShowGemHint, AtOnce, Skip}, {ClearAbilityMeter}, {ShowLootBoxAnim},
        {TriggerGemMatchEffect}, {CreateGemColor}, {BreakGemModifier}, {PlayPremove}, {SkipTurn}, {OnResurrect},
        {PlayingMoveDone, AfterSecond}, {UndoSwapBlocks}, {UpdateTagCounter}, {UpdatePinCounter}, {GenericSubmission_Start},
        {GenericSubmission_Break}, {GenericSubmission_Tap}, {GenericSubmission_ShowBanner}, {GetGemDamage, Shown, Skip},
        {GetPlayerStats, Shown, Skip}, {AddBattleScore}, {RandomizeBlocks}, {FlipGemBoard}, {InitHP, AfterSecond}, {SetShield, AtOnce},
        {UpdateShieldProgressBar, AtOnce}, {UpdateSurvivalTurnCounter}, {TriggerUseConsumable}, {ShowHealthBarDamageText},
        {ScoringMatchPinWinCountdown}, {TriggerScoringMatchWin}, {TriggerProcbaseEffect, AtOnce}, {UndoInvalidSwap},
        {GetBossBreakerBuff, AtOnce}, {SetAbilityMP, AtOnce}, {SetWGTEndBattleTime}, {InvalidResurrectAction, AtOnce},
        {InvalidBossAction, AtOnce}, {SendAnalytics, AtOnce},

        {TurnBoostMessage, AfterSecond}, {KickoutDamageStatusMessage, AfterSecond}, {StartBattleMessage, AfterSecond},
        {ShowReflectDamageStatusMessage}, {ShowShieldTriggeredMessage}, {ShowGemDamageReductionStatus}, {HideEffectExtraTurnBattleMessage},
        {ShowEffectExtraTurnBattleMessage}, {Show5MatchExtraTurnEffect, AtOnce}, {ShowActiveEffectExtraTurnR39}, {BattleMessagePlayTextFX},
        {ShowDamageOrHealIndicator}, {ShowExtraTurnBanner, AtOnce}, {ShowBoostIconMessage_R41, AtOnce}, {ShowDamageCappingStatus},
        {ShowMPDeductStatus}, {ShowMoveDamageReduction}, {UpdateGemColorIcon}, {UpdateAllCreateGemColorIcon},

        {MatchDirection}, {SpawnSCGTurnCountVFX}, {SpawnSCGTurnEndVFX}, {TriggerSnowfallEffectVFX, Shown, Skip},
        {ShowFillAbilityTextEffect, Shown, Skip},

        {ShowAbilityUserInput}, {UseAbility}, {ShowStampEffect, Shown, Skip}, {ShowStampEffectNonBoard, Shown, Skip},
        {PZBlockChangeGemType}, {PZBlockSetOwner}, {PlayerAIConfirmUseAbility}, {PZBlockSetGemModifier}, {UpdateGemModCounter},
        {BoardSwapColumn}, {BoardSwapRow}, {ShowKickOut, AtOnce}, {ModifyCountdown}, {DestroyStampsOnBoard, Shown, Skip},
        {InstantiateGemMatchFX, Shown, Skip}, {ShowBleedEffect}, {ShowRecurringEffect}, {ShowDamageBooseEffect},
        {PZBlockSetGemModifier_ChanceToCreateGemMod},

        {UpdateNextBossAttack, Shown, Over}, {UpdateTeammateHPBar, Shown, Over}, {SetBossShield, AtOnce, Over},
        {UpdateDeadPopup, Shown, Over}, {UpdateCurrentBossAttack, AfterSecond}, {SetFreezeMove, Shown, Over}, {LastBossAction, AtOnce},
        {UpdateHP}, {SetBossDebuffMP}, {SetBossDebuffStats_MaxHp}, {SetBossDebuffStats_MoveDmg}, {SetBossDebuffStats_GemDmg},
        {UpdateBossBreakerBuffDuration}, {SetBossBuffStats}, {UpdateRealtimeBossDamage}, {UpdateAccoladePostMatch, AtOnce},
        {SetPlayerDamageLimiter}, {SetBossConsumable}, {UpdateBBReduceDebuffEffect, AtOnce},

        {RestoreBossState}, {RestorePlayerState}, {RestoreTeammateInfo}, {RestoreTurnTimer}, {RestoreGemBoardInfo}, {RestoreSetHP},
        {RestoreSetTurnIndex}, {RestoreBattleSetupState}, {RestoreAbilityMetter},

        {UpdateBossBattleHP, Shown, Over}, {SubStep_SetBossShield, AtOnce, Over}, {InitTeammate, Shown, Over},
        {UpdateTeammateState, Shown, Over}, {UpdatePlayerActionBarTimer, Shown, Over}, {UpdateBossActionBarTimer, Shown, Over},
        {UpdateTeammateBBState, AtOnce, Over}, {BossBattleTimeout, Shown, Over}, {DummyInvalidAction, AtOnce}, {UseAbilityInvalid, AtOnce},
        {OnUseBossBreaker, Shown, Over}, {OnReceivedBBRequest, Shown, Over}, {SetBossResurrectHP}, {OnBossResurrect},
        {OnGiveUpBossBattle, AtOnce}, {ShowBossHealthBarDamageText}, {OnTeammateResurrect, Shown, Over}, {ModifyPlayerActionBarTimer},
        {AddBossBreakerBuff, AtOnce}, {RemoveFreezeMove, Shown, Over}, {UpdateTeamBreakShield}, {Sub_UndoInvalidSwap}, {UpdatePlayerHP},
        {Sub_ShowHealthBarDamageText}, {OnApplyBossBreakerEffect}, {ShowBBSpeedUpVFX}, {ShowBBExtraTimeVFX}, {ShowBBUnFreezeMoveVFX},
        {ShowBBDispelBuffVFX}, {ShowBBDispelShieldVFX}, {SubStep_GetGemDamage, Shown, Skip}, {SubStep_GetPlayerStats, Shown, Skip},
        {UpdateServerTime, AtOnce, Over}, {Sub_UpdateBossShieldTurn, AtOnce, Over}, {UpdateReconnectTimeLeft, AfterSecond},
        {Sub_UpdateRealtimeBossDamage}, {Sub_UpdateBBReduceDebuffEffect, AtOnce}, {Sub_SetBossBuffStats}, {Sub_BBRemoveStatsBuff, AtOnce},
        {Sub_UpdateBossBreakerBuffDuration}, {ShowBBRageVFX, AtOnce}, {TotalSubSteps, AfterSecond}, {Total, AtOnce}};
    return rows;
}

const List<StepRow>& AllSteps() { return Rows(); }

const StepRow* FindStep(int step)
{
    const List<StepRow>& rows = Rows();
    const auto found = std::ranges::lower_bound(rows, step, {}, [](const StepRow& row) { return int(row.step); });
    return found != rows.end() && int(found->step) == step ? &*found : nullptr;
}

// ---- Presenters

List<std::string> StepCall::Parts() const { return Split(data, ','); }

const std::string& StepPresenter::NextPart(Reader& reader) { return reader.parts[reader.next++]; }

int StepPresenter::ReadInt(Reader& reader)
{
    int number = 0;
    return TryParseNumber(NextPart(reader), number) ? number : 0;
}
float StepPresenter::ReadFloat(Reader& reader)
{
    float number = 0;
    return TryParseNumber(NextPart(reader), number) ? number : 0;
}
bool StepPresenter::ReadBool(Reader& reader) { return NextPart(reader) == "1"; }

// Filled before the program begins, from sources in any order.
namespace {
struct BoundPresenters {
    std::unordered_map<Steps, StepPresenter> presenters;
    List<Steps> twice;
};
}
static BoundPresenters& AllBound()
{
    static BoundPresenters bound;
    return bound;
}

StepPresenters::StepPresenters(std::initializer_list<StepPresenter> presenters)
{
    for (const StepPresenter& presenter : presenters)
        if (!AllBound().presenters.try_emplace(presenter.step, presenter).second) AllBound().twice.Add(presenter.step);
}

const StepPresenter* StepPresenters::Find(Steps step)
{
    const auto found = AllBound().presenters.find(step);
    return found == AllBound().presenters.end() ? nullptr : &found->second;
}

const List<Steps>& StepPresenters::BoundTwice() { return AllBound().twice; }

// ---- A step on its way

const std::string& PlayedStep::GetID() { return id.empty() ? RegenerateID() : id; }
const std::string& PlayedStep::RegenerateID() { return id = Random::Guid(); }

void PlayedStep::SetNumber(int number)
{
    GetID();
    step = number;
}

std::string PlayedStep::GetStepName() const
{
    if (step >= int(ServerActions::Invalid) && step < int(ServerActions::Total)) return "ServerActions." + NameOf(ServerActions(step));
    if (step >= int(UserActions::Invalid) && step < int(UserActions::Total)) return "UserActions." + NameOf(UserActions(step));
    return "";
}
