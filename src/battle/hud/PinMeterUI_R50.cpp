#include "battle/hud/PinMeterUI_R50.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HeroPortraitScript.h"
#include "battle/hud/PinMeter_R33.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Format.h"
#include "engine/core/Reset.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/text/Grouped.h"

static constexpr float kEasing = 0.08f; // of the rest of the way, in each physics step
static constexpr float kSnapDistance = 0.002f;

static const OnReload s_reset([] {
    PinMeterEvent::onPinningEvent.Clear();
    PinMeterEvent::onStartPinEvent.Clear();
    PinMeterEvent::onPlayerHPChange.Clear();
    PinMeterEvent::onKickoutEvent.Clear();
});

static const StepPresenters s_steps({{Steps::PinMoveMeter, &PinMeterUI_R50::MovePinMeter_R50},
    {Steps::PinKickout, &PinMeterUI_R50::KickoutEvent}, {Steps::PinStartPin, &PinMeterUI_R50::StartPinEvent},
    {Steps::PinPinning, &PinMeterUI_R50::PinningEvent}, {Steps::PinHPChange, &PinMeterUI_R50::PlayerHPChangePinEvent}});

DESCRIBE(PinMeterUI_R50)
{
    FIELDS(hpLabels, shieldLabels, pinMeterSound, audioSource, PinMeterRoot_R33, PinMeterTemplate_R33)
    OPTIONAL_FIELDS(scrollbar)
}

void PinMeterUI_R50::Init()
{
    GetObject().SetActive(true);
    if (LKGame_R50::Instance()) notchCount = LKGame_R50::Instance()->GetNotchCount();
    Center(false);
    lastHpValues.assign(hpLabels.size(), -1);
    lastShieldValues.assign(hpLabels.size(), -1);
    if (mPinMeterR33Script || !PinMeterRoot_R33 || !PinMeterTemplate_R33 || BattleConnectionManager_R50::IsBossBattleMode()) return;
    const Ref<SceneObject> bar = EngineExtensions::InstantiateAsChild(PinMeterRoot_R33, PinMeterTemplate_R33);
    if (const Ref<RectTransform> rect = bar->GetComponent<RectTransform>()) rect->SetSizeDelta({0, 0});
    mPinMeterR33Script = bar->GetComponent<PinMeter_R33>();
}

// ---- The marker

void PinMeterUI_R50::SetNotchCount(int count)
{
    const float fraction = notchCount ? float(currentNotchIndex) / float(notchCount) : 0.5f;
    notchCount = count;
    SetCurrentNotchIndex(int(std::floor(fraction * float(count))));
    MoveToCurrentIndex(false);
}

void PinMeterUI_R50::Center(bool animate)
{
    SetCurrentNotchIndex(notchCount / 2);
    MoveToCurrentIndex(animate);
}

void PinMeterUI_R50::IncrementNotchIndex_R50(int index, bool animate)
{
    if (index == currentNotchIndex) return;
    SetCurrentNotchIndex(index);
    m_start.Stop();
    if (animate) m_start = StartRoutine(StartMoving());
    else MoveToCurrentIndex(false);
    if (mPinMeterR33Script) mPinMeterR33Script->Move(index);
}

Routine PinMeterUI_R50::StartMoving()
{
    co_await NextFrame();
    MoveToCurrentIndex(true);
    if (audioSource) audioSource->PlayOneShot(pinMeterSound);
}

void PinMeterUI_R50::SetCurrentNotchIndex(int index)
{
    if (index == currentNotchIndex) return;
    currentNotchIndex = index;
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance())
        fight->SetPinAlert(index == 0 || index == notchCount);
}

void PinMeterUI_R50::MoveToCurrentIndex(bool animate)
{
    destScrollbarValue = GetScrollbarValue(currentNotchIndex);
    if (!animate) ShowScrollbarValue(destScrollbarValue);
}

void PinMeterUI_R50::ShowScrollbarValue(float value)
{
    currentScrollbarValue = value;
    if (scrollbar && scrollbar->GetValue() != value) scrollbar->SetValue(value);
}

float PinMeterUI_R50::GetScrollbarValue(int index) const
{
    return index < 0 || notchCount < 2 || index > notchCount ? 0.5f : float(index) / float(notchCount);
}

void PinMeterUI_R50::OnPhysics()
{
    if (currentScrollbarValue == destScrollbarValue) return;
    const float way = destScrollbarValue - currentScrollbarValue;
    const float next = currentScrollbarValue + way * kEasing;
    ShowScrollbarValue(std::abs(destScrollbarValue - next) <= kSnapDistance ? destScrollbarValue : next);
}

void PinMeterUI_R50::OnFrame()
{
    const int count = LKGame_R50::Instance() ? LKGame_R50::Instance()->GetNotchCount() : 0;
    if (count > 0 && notchCount > 0 && count != notchCount) SetNotchCount(count);
}

bool PinMeterUI_R50::IsPlayerPinned(int playerIndex) const
{
    return (playerIndex == 0 && currentNotchIndex == 0) || (playerIndex == 1 && currentNotchIndex == notchCount);
}

int PinMeterUI_R50::GetNotchesLeftToPin(int playerIndex) const
{
    if (playerIndex == 0) return currentNotchIndex;
    return playerIndex == 1 ? notchCount - currentNotchIndex : 0;
}

// ---- Steps of the server

void PinMeterUI_R50::MovePinMeter_R50(const std::string& data)
{
    const StepFields fields(data);
    if (int index; fields.Count() >= 2 && TryParseNumber(fields.Text(0), index)) IncrementNotchIndex_R50(index, fields.Flag(1));
}

static Ptr<PlayerState> InRing(int playerIndex) { return LKGame_R50::InRing(PlayerType(playerIndex)); }

void PinMeterUI_R50::KickoutEvent(int playerIndex, bool extraPower)
{
    const Ptr<PlayerState> freed = InRing(playerIndex);
    if (!freed) return;
    if (mPinMeterR33Script) mPinMeterR33Script->OnKickoutEvent(playerIndex, extraPower);
    LKGame_R50::Instance()->BreakPin(freed);
    if (const Ref<NewbieModularFTUEController> guide =
            NewbieModularFTUEController::IsModularFTUECompleted() ? nullptr : NewbieModularFTUEController::Instance())
        guide->Do("UnpauseBattle");
}

void PinMeterUI_R50::StartPinEvent(int playerIndex, int gaugeCount, int pinCount)
{
    if (!InRing(playerIndex)) return;
    if (mPinMeterR33Script) mPinMeterR33Script->Pin(playerIndex, gaugeCount);
    LKGame_R50::Instance()->StartPinEvent_R50(playerIndex, pinCount);
}

void PinMeterUI_R50::PinningEvent(int playerIndex, int left, int total)
{
    if (left == total) return;
    if (mPinMeterR33Script) mPinMeterR33Script->OnPinningEvent(playerIndex, left, total);
    const Ptr<PlayerState> held = LKGame_R50::InRing(PlayerType(playerIndex));
    if (!held || !held->pinned) return;
    held->pinnedGemCount = left;
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->UpdatePinnedIcon();
}

void PinMeterUI_R50::PlayerHPChangePinEvent(int playerIndex, int healthAndShield)
{
    if (mPinMeterR33Script) mPinMeterR33Script->OnPlayerHPChange(playerIndex, healthAndShield);
}

// ---- Health and shield in numbers

void PinMeterUI_R50::UpdateHPAndRelatedUI()
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (!battle || battle->Players.Count() < 2) return;
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    for (size_t i = 0; i < hpLabels.size() && i < lastHpValues.size() && i < battle->Players.size(); ++i) {
        const int health = battle->Players[i]->HP();
        if (const Ref<HeroPortraitScript> portrait = hud ? hud->PortraitAt(int(i)) : nullptr)
            portrait->ShowHighlight(health < 1 && !battle->isMatchOver);
        if (!hpLabels[i] || lastHpValues[i] == health) continue;
        lastHpValues[i] = health;
        hpLabels[i]->SetText(Grouped(health));
    }
    UpdateShieldValueText();
}

void PinMeterUI_R50::UpdateShieldValueText()
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (!battle) return;
    for (size_t i = 0; i < shieldLabels.size() && i < lastShieldValues.size() && i < battle->Players.size(); ++i) {
        const int shield = battle->Players[i]->ShieldVal;
        if (!shieldLabels[i] || lastShieldValues[i] == shield) continue;
        lastShieldValues[i] = shield;
        UpdateShieldValueText(shieldLabels[i], shield);
    }
}

void PinMeterUI_R50::UpdateShieldValueText(const Ref<Text>& label, int value)
{
    if (!label) return;
    label->SetText(Format("({0})", value));
    label->SetComponentEnabled(value > 0);
}

// ---- Moves

void PinMeterUI_R50::ForcePin(int, const Ptr<AbilityState>& move) { currentPinAbilityState = move; }

GemType PinMeterUI_R50::GetPinMoveColor() const
{
    return currentPinAbilityState && currentPinAbilityState->Item ? currentPinAbilityState->Item->Form->CType() : GemType::None;
}

void PinMeterUI_R50::FreezeForAbilityUsage() { frozenForAbilityUsage = true; }
