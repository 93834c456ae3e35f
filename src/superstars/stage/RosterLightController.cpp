#include "superstars/stage/RosterLightController.h"

#include "app/assets/ZQXLODManager.h"
#include "core/OptionalFields.h"
#include "engine/render/Light.h"
#include "engine/system/Clock.h"
#include "superstars/stage/FrontEndWrestlerController.h"

static constexpr float kClassIntensity = 1.8f, kUsualIntensity = 5;

DESCRIBE(RosterLightController)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(RosterRimLight)
}

void RosterLightController::OnFirstFrame()
{
    if (RosterRimLight) defaultColor = RosterRimLight->GetColor();
}

Color RosterLightController::CurrentRimLightColor() const { return RosterRimLight ? RosterRimLight->GetColor() : Color(); }
float RosterLightController::currentIntensity() const { return RosterRimLight ? RosterRimLight->GetIntensity() : 0; }

void RosterLightController::Blend(const Color& color, float intensity)
{
    const float step = Clock::GameDelta();
    RosterRimLight->SetColor(Lerp(RosterRimLight->GetColor(), color, std::min(2 * step, 1.0f)));
    RosterRimLight->SetIntensity(std::lerp(RosterRimLight->GetIntensity(), intensity, std::min(20 * step, 1.0f)));
}

// Ends as soon as either value has arrived.
Routine RosterLightController::ConvertToClassColor()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (ZQXLODManager::IsLowEndDevice() || !stage) co_return;
    const Color color = stage->ClassColorAssign(stage->currentClass());
    while (RosterRimLight && RosterRimLight->GetColor() != color && RosterRimLight->GetIntensity() != kClassIntensity) {
        Blend(color, kClassIntensity);
        co_await NextFrame();
    }
}

Routine RosterLightController::ConvertBackToDefaultColor()
{
    if (ZQXLODManager::IsLowEndDevice()) co_return;
    while (RosterRimLight && RosterRimLight->GetColor() != defaultColor) {
        Blend(defaultColor, kUsualIntensity);
        co_await NextFrame();
    }
    if (RosterRimLight) RosterRimLight->SetIntensity(kUsualIntensity);
}
