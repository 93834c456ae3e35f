// RosterSuperstarDetailsController: levels for soft currency, a coin for each point of experience.
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSManager.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioClip.h"
#include "engine/system/Clock.h"
#include "engine/ui/MeshEffect.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/trainers/EntourageChange.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

static constexpr float kHoldStep = 0.5f;   // of the hold value, between two steps
static constexpr float kHoldGrowth = 0.3f; // of its speed, each frame

// ---- The target

void RosterSuperstarDetailsController::RefreshAffordableLevel()
{
    maxLevel = std::min<int64_t>(UpgradeRules::AffordableLevel(*_Wrestler), int64_t(Level()) + MiscParams::Instance().MaxLevelUpCap);
    while (maxLevel > Level() && _Wrestler->Form->XpTable()->GetXpToReachLevel(maxLevel) < 0) --maxLevel; // beyond the curve
    maxLevel = std::max(maxLevel, Level() + 1);                                                           // its price is shown in any case
}

void RosterSuperstarDetailsController::RefreshLevelUpLevelAndCost()
{
    if (_Wrestler->IsMaxLevel()) return;
    RefreshAffordableLevel();
    RefreshLevelUpLevelAndCost(_LevelUpMode == LevelUpMode::MaxLevel ? maxLevel : Level() + 1);
}

void RosterSuperstarDetailsController::RefreshLevelUpLevelAndCost(int level)
{
    if (_Wrestler->IsMaxLevel()) return;
    RefreshAffordableLevel();
    levelUpLevel = level;
    levelUpCost = std::max<int64_t>(0, UpgradeRules::CostOfLevel(*_Wrestler, level));
    RefreshLevelUpGroup();
}

void RosterSuperstarDetailsController::SetLevelUpMode(LevelUpMode mode)
{
    _LevelUpMode = mode;
    RefreshLevelUpLevelAndCost();
    PopulateStats();
}

// ---- What is shown

void RosterSuperstarDetailsController::ImproveTabSetup()
{
    mIsImproveTabSetup = true;
    RefreshLevelUpLevelAndCost(Level() + 1);
    PopulateLevelUpGroup();
}

void RosterSuperstarDetailsController::PopulateLevelUpGroup()
{
    const bool isAtCap = _Wrestler->IsMaxLevel();
    const bool canImprove = !StandsHighest() || _Wrestler->IsHasHollowRarity() || !isAtCap;
    Switch(levelUpGroup, canImprove);
    Switch(ssMaxObject, !canImprove);
    Switch(levelUpToggleGroup, !isAtCap);
    Switch(levelupButton, !isAtCap || StandsHighest());
    RefreshLevelUpGroup();
    if (const Ref<RosterSuperstarHubController> hub = FindScreen<RosterSuperstarHubController>()) hub->UpdateSimpleLevelText();
}

void RosterSuperstarDetailsController::RefreshLevelUpGroup()
{
    if (levelUpGroup->IsActiveItself()) {
        const bool isAtCap = _Wrestler->IsMaxLevel();
        Write(levelUpCostText, ZQXLocalization::GetFormattedNumber(levelUpCost));
        const char* what = StandsHighest()          ? "!!R35_FILL_UP_TEXT"
                           : _Wrestler->CanEvolve() ? "!!ROSTER_ENHANCE_INFO_EVO"
                                                    : "!!ROSTER_ENHANCE_INFO_ENHANCE";
        Write(maxLevelDesc, ZQXLocalization::Fill("!!R56_SS_MAX_INCREASE_POWER", ZQXLocalization::Get(what)));
        Switch(maxLevelGroup, isAtCap);
        Switch(levelupTitle, !isAtCap);
        if (isAtCap) {
            Switch(levelupButton, false);
            Switch(levelUpToggleGroup, false);
        }
    }
    UpdateLevelUpText(levelUpLevel - Level());
}

void RosterSuperstarDetailsController::UpdateLevelUpText(int delta)
{
    Switch(levelupTextObject, delta >= 1);
    if (delta < 1) return;
    Write(levelupTextPt1, ZQXLocalization::Get("!!LV") + " " + Grouped(Level()));
    Write(levelupTextPt2, Grouped(Level() + delta));
}

void RosterSuperstarDetailsController::SetGrey(bool minus, bool plus)
{
    for (const Ref<GreyOut>& effect : minusLevelUpButtonEffect) effect->SetComponentEnabled(minus);
    for (const Ref<GreyOut>& effect : plusLevelUpButtonEffect) effect->SetComponentEnabled(plus);
}

// ---- Choosing: the longer a button is held, the larger its steps

void RosterSuperstarDetailsController::BeginHold(int direction)
{
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) return;
    levelHoldingValue = lastLevelHoldingSpeed = 0;
    leveupSpeed = 1;
    m_holding = direction;
}

void RosterSuperstarDetailsController::OnFrame()
{
    if (!m_holding) return;
    leveupSpeed += kHoldGrowth;
    levelHoldingValue += Clock::GameDelta() * leveupSpeed;
    if (levelHoldingValue - lastLevelHoldingSpeed <= kHoldStep) return;
    lastLevelHoldingSpeed = levelHoldingValue;
    OnTriggerLevelUp(m_holding * int(levelHoldingValue));
}

void RosterSuperstarDetailsController::EndHold(int direction)
{
    if (m_holding != direction) return;
    if (levelHoldingValue < 1) OnTriggerLevelUp(direction);
    m_holding = 0;
}

void RosterSuperstarDetailsController::OnTriggerLevelUp(int step)
{
    SelectLevel((lastLevelSelected == 0 ? Level() + 1 : lastLevelSelected) + step);
    if (Level() + 1 < lastLevelSelected && lastLevelSelected < maxLevel) PlaySound(levelupClickSound);
    PopulateStats();
}

void RosterSuperstarDetailsController::OnMaxLevelUpClick(bool)
{
    PlaySound(levelupClickSound);
    SelectLevel(_Wrestler->MaxLevel());
    PopulateStats();
}

// Or the nearest that can be paid by now: the coins may have changed since the last choice.
void RosterSuperstarDetailsController::SelectLevel(int level)
{
    if (_Wrestler->IsMaxLevel()) return;
    RefreshAffordableLevel();
    const int lowest = Level() + 1;
    lastLevelSelected = std::clamp(level, lowest, maxLevel);
    SetGrey(lastLevelSelected == lowest, lastLevelSelected == maxLevel);
    RefreshLevelUpLevelAndCost(lastLevelSelected);
}

void RosterSuperstarDetailsController::OnToggleOneLevelUp(bool isOn)
{
    if (isOn) SetLevelUpMode(LevelUpMode::OneLevel);
}

// ---- Paying

void RosterSuperstarDetailsController::OnClickLevelUp()
{
    if (m_isRising) return; // a second tap: the first one has been paid, and is not shown yet
    if (animateStatsRoutine) PopulateStats();
    if (PlayerInfoScript::Resources().SoftCurrency() < levelUpCost) {
        SimplePopupController::Instance()->ShowNotEnoughSoftCurrencyLong(
            ZQXLocalization::Get("!!Err_Not_Enough_Coin_Levelup"), levelUpCost, true, ZQXLocalization::Get("!!Err_Not_Enough_Coin"));
    } else if (Level() < _Wrestler->MaxLevel()) {
        LevelUp();
    } else {
        UpgradeRules::ShowAlreadyMax(*_Wrestler);
    }
}

void RosterSuperstarDetailsController::LevelUp()
{
    m_report = UpgradeReport(*_Wrestler);
    currentCost = levelUpCost;
    if (UpgradeRules::LevelUpInTutorial(*_Wrestler, levelUpCost)) {
        if (_LevelUpMode == LevelUpMode::MaxLevel && NewbieModularFTUEController::HasInstance())
            NewbieModularFTUEController::Instance()->SetWrestlerLevelUpdatedStatus();
        return LevelUpCallback(true, {});
    }
    if (UpgradeRules::ShowIfLocked(*_Wrestler)) return;
    m_isRising = true;
    UpgradeRules::Send(EvoSequenceMode::LevelUp, Multiplayer::LevelUpWrestler(std::string(_Wrestler->Form->ID), levelUpLevel - Level(),
                                                     Bind(this, &RosterSuperstarDetailsController::LevelUpCallback)));
}

void RosterSuperstarDetailsController::CelebrateLevel()
{
    Write(levelUpCheerText, ZQXLocalization::Fill("!!HUB_LEVEL_REACHED", Level()));
    Switch(levelUpCheer, false); // begins anew
    Switch(levelUpCheer, true);
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance()) stage->PlayWrestlerAnim("Roster_Taunt", 0);
}

void RosterSuperstarDetailsController::LevelUpCallback(bool success, const Value&)
{
    if (success) {
        m_report.SendLevelUp(_Wrestler, UpgradeReport::Kind::DEFAULT, currentCost);
        m_report.SendProgression(*_Wrestler, UpgradeReport::Kind::DEFAULT);
        EntourageChange::ReportNewStrength(_Wrestler);
    }
    UpgradeRules::HideBanner([self = Ref(this), superstar = _Wrestler, success] {
        if (self) self->m_isRising = false;
        if (!success) return;
        if (self) self->Populate(superstar);
        if (self) self->CelebrateLevel();
        if (SCSManager::HasInstance()) SCSManager::UpdateSCSData();
    });
}
