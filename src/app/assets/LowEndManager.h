#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Camera;

// Makes a 3D scene cheaper to draw, for weak devices. Each scene has its own.
class LowEndManager : public Component {
    COMPONENT(LowEndManager, Component)
public:
    static Ref<LowEndManager> Instance(); // made when missing

    void Init(); // takes all shadows away, and all lights but those with "main" in their name
    void InitDelayed(float seconds) { StartRoutine(InitAfter(seconds)); }

    static void FixShadersInWrestler(const Ref<SceneObject>& model, bool forceLow = false);
    static void SetResolution(float quality, Ref<Camera> camera = nullptr); // a fraction of the screen's; else of the main camera

private:
    Routine InitAfter(float seconds);

    bool active = false;
};
