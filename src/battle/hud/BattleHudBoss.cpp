#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/hud/BattleTeamInActionControllerR53.h"
#include "battle/hud/BossShield_R53.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/NextBossAttackTooltipManager.h"
#include "battle/hud/ScoutBoss_Teammate_UIManager.h"
#include "battle/rules/GemData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/EngineExtensions.h"
#include "core/EngineUtils.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/BossItem.h"
#include "factions/FactionEvents.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Hud = BattleHudControllerUI_R50;

static constexpr int kNoEnd = 500; // turns of a shield, above which it lasts for ever

static const StepPresenters s_steps({
    {Steps::SetBossShield, [](Hud& hud, const std::string& data) { hud.SetBossShield(data); }},
    {Steps::SubStep_SetBossShield, &Hud::SubStep_SetBossShield},
    {Steps::Sub_UpdateBossShieldTurn, &Hud::SubStep_SetBossShield},
    {Steps::ModifyPlayerActionBarTimer, &Hud::ModifyPlayerActionTimer},
    {Steps::RestoreTurnTimer, &Hud::RestoreTurnTimer},
    {Steps::UpdateNextBossAttack, &Hud::PopulateUINextBossAttack},
    {Steps::UpdateReconnectTimeLeft, &Hud::ShowReconnectTimeLeft},
});

// ---- The shield

void Hud::SetBossShield(const std::string& data, Completion<> done)
{
    if (data == "x") {
        if (!bossShieldManager || !bossShieldManager->isActiveBossShield()) return;
        bossShieldManager = nullptr;
        StartRoutine(ShowBreakBossShieldAnimation());
        return;
    }
    if (StepFields(data).Count() < BossShield_R53::kFields) return;
    if (!bossShieldManager) bossShieldManager = New<BossShield_R53>();
    BossShield_R53& shield = *bossShieldManager;
    shield.UpdateData(data);
    // What wore it down before it was shown.
    bossShieldCached.RemoveIf([&](const Ptr<BossShield_R53>& earlier) {
        if (earlier->ID != shield.ID) return false;
        shield.currentHP = std::min(shield.currentHP, earlier->currentHP);
        shield.turnCount = std::min(shield.turnCount, earlier->turnCount);
        return true;
    });

    const bool isShown = bossShieldProgressBarSection && bossShieldProgressBarSection->IsActive();
    if (shield.shouldShowShieldVFX && shield.currentHP > 0 && bossShieldProgressBarSection && !isShown) {
        bossShieldDisplayed = true;
        if (bossShieldBarCanvasGroup) bossShieldBarCanvasGroup->SetAlpha(1);
        if (const Ref<BossShieldVFXScript> effect = SpawnShieldEffect()) {
            effect->DisplayBossShieldAppliedVFX();
            StartRoutine(IE_WaitAndShowBossShieldBar());
        }
    }
    if (shield.currentHP < 1) {
        bossShieldManager = nullptr;
        if (isShown) StartRoutine(ShowBreakBossShieldAnimation());
        else if (bossShieldDisplayed) StartRoutine(WaitToHideShield());
        bossShieldDisplayed = false;
    } else {
        Write(bossShieldText,
            Format(ZQXLocalization::Get(
                       shield.damageType == BossShield_R53::BossShieldType::BreakGem ? "!!R53_BREAK_GEM" : "!!R53_DEAL_DAMAGE"),
                shield.currentHP));
        Write(bossShieldTurnCountText,
            ZQXLocalization::Fill("!!R53_TURN_COUNT", shield.turnCount > kNoEnd ? "∞" : Grouped(shield.turnCount)));
        if (BossShieldFGImage) BossShieldFGImage->SetFillAmount(shield.maxHP > 0 ? float(shield.currentHP) / float(shield.maxHP) : 1);
        const Ptr<GemData> gem = GemDataManager::Instance().GetDataByGemType(shield.gemType);
        if (gem && bossShieldGem && SharedSpritesHolder::HasInstance())
            bossShieldGem->SetSprite(SharedSpritesHolder::Instance()->GetIconGemSprite(gem->BlockColor));
    }
    done();
}

void Hud::SubStep_SetBossShield(const std::string& data)
{
    if (StepFields(data).Count() < BossShield_R53::kFields) return;
    if (bossShieldManager) return SetBossShield(data);
    const Ptr<BossShield_R53> earlier = New<BossShield_R53>();
    earlier->UpdateData(data);
    bossShieldCached.Add(earlier);
}

Ref<BossShieldVFXScript> Hud::SpawnShieldEffect()
{
    if (!bossShieldAppliedVFX || !root) return nullptr;
    return EngineExtensions::InstantiateAsChild(*root, bossShieldAppliedVFX)->GetComponent<BossShieldVFXScript>();
}

Routine Hud::IE_WaitAndShowBossShieldBar()
{
    co_await Seconds(1.25);
    Switch(glowBossShieldVFX, true);
    Switch(bossShieldProgressBarSection, true);
}

// It was broken before its bar came.
Routine Hud::WaitToHideShield()
{
    co_await Until([this] { return !bossShieldProgressBarSection || bossShieldProgressBarSection->IsActive(); });
    Switch(bossShieldProgressBarSection, false);
}

Routine Hud::ShowBreakBossShieldAnimation()
{
    if (const Ref<BossShieldVFXScript> effect = SpawnShieldEffect()) effect->DisplayBossShieldBrokenVFX();
    co_await Seconds(1.33);
    if (breakBossShieldAnimator) breakBossShieldAnimator->Play("AN_BossShieldBarBreak");
    co_await Seconds(0.166);
    Switch(breakBossShieldVFX, true);
    co_await Seconds(1.33);
    Switch(breakBossShieldVFX, false);
    Switch(bossShieldProgressBarSection, false);
    if (bossShieldManager) Switch(bossShieldProgressBarSection, true); // raised meanwhile, while the old one still broke
}

// ---- The player's time

static double SecondsUntil(const DateTime& end) { return (end - TFUtils::BattleServerTimeUtc()).TotalSeconds(); }

bool Hud::HasActionTime() const
{
    const Ref<BattleConnectionManager_R50> connection = BattleConnectionManager_R50::Instance();
    return playerCountDownTime > 0 && (!connection || !connection->isBossTurn);
}

std::string Hud::GetPlayerEndTurnTime() const { return playerEndTurnTime.ToText("hh:mm:ss.FFF"); }

void Hud::RunPlayerActionBar(double secondsLeft, double wholeSeconds)
{
    playerActionProgressBarTween.Stop();
    if (!playerActionProgressBar) return;
    playerActionProgressBar->SetFillAmount(wholeSeconds > 0 ? float(secondsLeft / wholeSeconds) : 0);
    playerActionProgressBarTween =
        Tween::Fill(playerActionProgressBar, 0, float(std::max(secondsLeft, 0.0))).With(Ease::Linear).InRealTime();
}

void Hud::ShowPlayerAction(bool isPlayers)
{
    Switch(bossActionText, !isPlayers);
    Switch(playerActionSection, isPlayers);
    Switch(bossActionSection, !isPlayers);
    Switch(barActionTimerSection, true);
    Switch(oldPinMeterSection, false);
    if (!isPlayers) return;
    Switch(playerActionText, true);
    Switch(playerActionProgressBar, true);
    Switch(bossActionProgressBar, false);
}

void Hud::PopulateUIPlayerActionTimer(int endTurnActionTime, Completion<> done)
{
    if (InputLock::IsLocked()) {
        InputLock::UnlockBattle();
        isPlayerActionLocked = false;
    }
    playerEndTurnTime = TFUtils::EpochToDateTime(endTurnActionTime);
    playerCountDownTime = SecondsUntil(playerEndTurnTime);
    Write(playerActionText, Grouped(ToInt(playerCountDownTime)));
    RunPlayerActionBar(playerCountDownTime, MiscParams::Instance().BossPlayerTurnTimer);
    shouldCountDownPlayerTime = true;
    ICMultiplayerEvent::onUpdatePlayerActionTimer(playerCountDownTime);
    done();
}

void Hud::ModifyPlayerActionTimer(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() >= 3) {
        const int start = fields.Int(0), end = fields.Int(1);
        playerEndTurnTime = TFUtils::EpochToDateTime(end);
        shouldCountDownPlayerTime = true;
        const int left = end - int(TFUtils::BattleServerTimeUtc().ToUnix());
        playerCountDownTime = left;
        if (left > 0 && isPlayerActionLocked) ReleasePlayerAction(); // it had just ended
        Write(playerActionText, Grouped(left));
        RunPlayerActionBar(left, end - start);
        ICMultiplayerEvent::onModifyPlayerActionTimer(left, end - start);
    }
    done();
}

void Hud::RestoreTurnTimer(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() >= 3) {
        const bool isPlayers = ParseNumber<int>(fields.Text(0)) == int(PlayerType::User);
        PopulateUIPlayerActionTimer(ParseNumber<int>(fields.Text(1)), nullptr);
        if (!isPlayers) {
            shouldCountDownPlayerTime = false;
            ShowPlayerAction(false);
        } else if (playerCountDownTime <= 0) {
            EndPlayerActionTime();
            Write(playerActionText, "");
        } else {
            ShowPlayerAction(true);
        }
    }
    done();
}

void Hud::StepPlayerActionTime()
{
    playerCountDownTime = SecondsUntil(playerEndTurnTime);
    if (const std::string text = std::to_string(ToInt(playerCountDownTime)); playerActionText && playerActionText->GetText() != text)
        playerActionText->SetText(text);
    if (!playerActionSection || !playerActionSection->IsActiveItself() || (oldPinMeterSection && oldPinMeterSection->IsActiveItself()))
        ShowPlayerAction(true);
    if (playerCountDownTime > 0) return;
    const Ref<BattleConnectionManager_R50> connection = BattleConnectionManager_R50::Instance();
    if (const Ref<BattleTeamInActionControllerR53> popup = BattleTeamInActionControllerR53::Instance()) {
        if (!shouldShowTeamInActionSection || (connection && connection->isBossTurn)) popup->HideTeamInActionPopup();
        else popup->ShowTeamInActionPopup(GetTeammateConnectionState());
    }
    EndPlayerActionTime();
    Write(playerActionText, ZQXLocalization::Get("!!ENDED"));
}

// Nothing more may be done until the boss has played.
void Hud::EndPlayerActionTime()
{
    ShowFxPlayerTurnEnded();
    playerActionProgressBarTween.Stop();
    if (playerActionProgressBar) playerActionProgressBar->SetFillAmount(0);
    shouldCountDownPlayerTime = false;
    const Ref<BattleConnectionManager_R50> connection = BattleConnectionManager_R50::Instance();
    if (isPlayerActionLocked || !connection || connection->IsShowingPopup() || !connection->IsBattleRunning()) return;
    isPlayerActionLocked = true;
    InputLock::LockBattle();
}

// The bar ran on while the game was away. A countdown that no pause has stopped stays as it is.
void Hud::OnAppPause(bool paused)
{
    if (paused) {
        m_wasCounting = shouldCountDownPlayerTime;
        shouldCountDownPlayerTime = false;
        return;
    }
    if (!std::exchange(m_wasCounting, false)) return;
    shouldCountDownPlayerTime = true;
    playerCountDownTime = SecondsUntil(playerEndTurnTime);
    if (playerCountDownTime > 0) {
        Write(playerActionText, Grouped(ToInt(playerCountDownTime)));
        RunPlayerActionBar(playerCountDownTime, MiscParams::Instance().BossPlayerTurnTimer);
    } // else the next frame ends it
}

void Hud::ReleasePlayerAction()
{
    if (const Ref<BattleTeamInActionControllerR53> popup = BattleTeamInActionControllerR53::Instance()) popup->HideTeamInActionPopup();
    if (std::exchange(isPlayerActionLocked, false)) InputLock::UnlockBattle();
}

void Hud::PopulateUIBossActionTimer(int countDownTime, Completion<> done)
{
    ReleasePlayerAction();
    shouldCountDownPlayerTime = false;
    ShowPlayerAction(false);
    ICMultiplayerEvent::onUpdateBossActionTimer(countDownTime);
    done();
}

// ---- The boss's next moves

void Hud::PopulateUINextBossAttack(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ptr<PlayerState> boss = LKGame_R50::Instance() ? At(LKGame_R50::Instance()->AllPlayers, 1) : nullptr;
    if (fields.Count() == 2 && boss) {
        abilitySetIndex = ParseNumber<int>(fields.Text(0));
        currentMoveIndex = ParseNumber<int>(fields.Text(1));
        Switch(abilityTray_Opponent, false);
        Switch(nextBossAttackSection, true);
        currentBossAbilitySet = boss->BossAbilitySet[size_t(abilitySetIndex)];
        if (currentMoveIndex < currentBossAbilitySet.Count()) {
            const Ptr<BossAbilityState> move = currentBossAbilitySet[size_t(currentMoveIndex)],
                                        next = At(currentBossAbilitySet, currentMoveIndex + 1);
            Switch(nextMoveImage, bool(next));
            DisplayTotalBossDamage(currentMoveIndex);
            if (nextMoveAnimator) nextMoveAnimator->Play("AN_NextBossMoveIcon");
            Switch(nextMoveExplodeEffect, true);
            PlaySound(SFXBossMoveIsUsed);
            if (const Ptr<BossAbilityData> row = RowOf(move)) {
                ZQXResourceManager::LoadOnDemandLooseTextureToImage(row->Icon, currentMoveImage);
                ZQXResourceManager::LoadOnDemandLooseTextureToImage(row->MoveStyleURL(), moveTypeImage);
            }
            if (const Ptr<BossAbilityData> row = RowOf(next)) ZQXResourceManager::LoadOnDemandLooseTextureToImage(row->Icon, nextMoveImage);
            ICMultiplayerEvent::onNextBossAttackChanged();
        }
    }
    done();
}

void Hud::DisplayTotalBossDamage(int index)
{
    if (currentBossAbilitySet.empty()) return;
    const Ref<BattleConnectionManager_R50> connection = BattleConnectionManager_R50::Instance();
    const int played = connection && connection->isBossTurn ? index : 0;
    Write(damageValueText, EngineUtils::FormatTruncateLargeNum(SumBossDamage(currentBossAbilitySet, played)));
}

void Hud::OnClickNextBossAttackButton()
{
    if (!nextBossAttackTooltipManager) return;
    nextBossAttackTooltipManager->listMove.empty() ? ShowNextBossAttackTooltip() : HideNextBossAttackTooltip();
}

void Hud::ShowNextBossAttackTooltip()
{
    if (nextBossAttackTooltipManager) nextBossAttackTooltipManager->Populate();
    Switch(nextBossAttackTooltip, true);
    Switch(nextBossAttackArrow, true);
}

void Hud::HideNextBossAttackTooltip()
{
    Switch(nextBossAttackTooltip, false);
    Switch(nextBossAttackArrow, false);
    if (nextBossAttackTooltipManager) nextBossAttackTooltipManager->RemoveAllChild();
}

// ---- Others

void Hud::ShowReconnectTimeLeft(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() >= 2 && teammateListUIManager)
        if (const Ref<ScoutBoss_TeammateTemplate_Script> teammate = teammateListUIManager->Find(fields.Text(0)))
            teammate->SetReconnectTimeLeft(ParseNumber<int>(fields.Text(1)));
    done();
}

void Hud::ShowSetupBossBattlePopup()
{
    isShowingSetupScreen = true; // until that screen is up
    UIManager::Instance()->QueuePush("setup_boss_battle_popup_r53", New<ScreenInfo>());
}
