#pragma once
#include "engine/core/Map.h"
#include "engine/scene/Component.h"

class Button;
class Camera;
class Canvas;
class Light;
class Text;
class Toggle;

// Shows what the parts of a picture cost: switches all cameras, canvases, lights or shadows off and back to what they were.
class PerfProfiler : public Component {
    COMPONENT(PerfProfiler, Component)
public:
    void SetCameras(bool on);
    void SetCanvases(bool on);
    void SetLights(bool on);
    void SetShadows(bool on);
    void AddLowEndManager();
    void SetHalfResolution() { SetResolution(0.5f); }
    void SetThreeQuarters() { SetResolution(0.75f); }
    void SetNearlyFull() { SetResolution(0.85f); }
    void Hide() { GetObject().SetActive(false); }

    Ref<Text> fpsField;
    Ref<Toggle> cameraToggle, canvasToggle, lightToggle, shadowToggle;
    bool cameraEnable = true, canvasEnable = true, lightEnable = true, shadowEnable = true;

    void OnCreated() override;
    void OnFrame() override;

private:
    void Setup(); // 5 s later, when the scene stands
    void SetResolution(float quality);

    template <class T>
    using States = List<std::pair<Ref<T>, bool>>; // as they were
    States<Camera> cameras;
    States<Canvas> canvases;
    States<Light> lights, m_shadows;
    List<Ref<Toggle>> toggles;
    int frames = 0;
    double time = 0;
};
