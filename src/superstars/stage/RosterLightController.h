#pragma once
#include "core/Singleton.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"

class Light;

// The light on the rim of the superstar on the stage; it takes the colour of his class while he evolves.
class RosterLightController : public Singleton<RosterLightController> {
    COMPONENT(RosterLightController, Singleton<RosterLightController>)
public:
    Routine ConvertToClassColor();
    Routine ConvertBackToDefaultColor();
    Color CurrentRimLightColor() const;
    float currentIntensity() const;

    void OnFirstFrame() override;

    Ref<Light> RosterRimLight;
    Color defaultColor;

private:
    void Blend(const Color& color, float intensity); // a step of this frame
};
