#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/Enums.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Reset.h"

static const OnReload s_reset([] {
    PinMeterEvent::onPinningEvent.Clear();
    PinMeterEvent::onStartPinEvent.Clear();
    PinMeterEvent::onPlayerHPChange.Clear();
    PinMeterEvent::onKickoutEvent.Clear();
});

DESCRIBE(PinMeterUI_R50) {}

void PinMeterUI_R50::Init() { NOT_BUILT(); }
void PinMeterUI_R50::SetNotchCount(int) { NOT_BUILT(); }
void PinMeterUI_R50::Center(bool) { NOT_BUILT(); }
void PinMeterUI_R50::IncrementNotchIndex_R50(int, bool) { NOT_BUILT(); }
void PinMeterUI_R50::MovePinMeter_R50(const std::string&) { NOT_BUILT(); }
void PinMeterUI_R50::KickoutEvent(int, bool) { NOT_BUILT(); }
void PinMeterUI_R50::StartPinEvent(int, int, int) { NOT_BUILT(); }
void PinMeterUI_R50::PinningEvent(int, int, int) { NOT_BUILT(); }
void PinMeterUI_R50::PlayerHPChangePinEvent(int, int) { NOT_BUILT(); }
bool PinMeterUI_R50::IsPlayerPinned(int) const { return false; }
int PinMeterUI_R50::GetNotchesLeftToPin(int) const { return 0; }
float PinMeterUI_R50::GetScrollbarValue(int) const { return 0.5f; }
void PinMeterUI_R50::UpdateHPAndRelatedUI() { NOT_BUILT(); }
void PinMeterUI_R50::UpdateShieldValueText() { NOT_BUILT(); }
void PinMeterUI_R50::UpdateShieldValueText(const Ref<Text>&, int) { NOT_BUILT(); }
void PinMeterUI_R50::ForcePin(int, const Ptr<AbilityState>&) { NOT_BUILT(); }
GemType PinMeterUI_R50::GetPinMoveColor() const { return GemType::None; }
void PinMeterUI_R50::FreezeForAbilityUsage() { NOT_BUILT(); }
