#include "devtools/PerfProfiler.h"

#include "app/assets/LowEndManager.h"
#include "core/IgnoreButtonInput.h"
#include "engine/core/DelayedCalls.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/TemplateParts.h"

DESCRIBE(PerfProfiler)
{
    TEMPLATE("Prefabs/Developer/Profiler");
    FIELDS(fpsField, cameraToggle, canvasToggle, lightToggle, shadowToggle)
    BUTTONS(AddLowEndManager, SetHalfResolution, SetThreeQuarters, SetNearlyFull, Hide)
    OPERATIONS(Setup)
}

void PerfProfiler::OnCreated()
{
    GetObject().GetOrAddComponent<CanvasGroup>().SetAlpha(0);
    Write(fpsField, "0fps");
    cameraToggle->changed += Bind(this, &PerfProfiler::SetCameras);
    canvasToggle->changed += Bind(this, &PerfProfiler::SetCanvases);
    lightToggle->changed += Bind(this, &PerfProfiler::SetLights);
    shadowToggle->changed += Bind(this, &PerfProfiler::SetShadows);
    toggles = {cameraToggle, canvasToggle, lightToggle, shadowToggle};
    Invoke(this, "Setup", 5);
}

void PerfProfiler::Setup()
{
    GetComponent<CanvasGroup>()->SetAlpha(1);
    const Ref<Canvas> own = GetComponentAbove<Canvas>();
    List<Ref<Camera>> ofCanvases;
    for (const Ref<Canvas>& canvas : FindEvery<Canvas>(Inactive::Include)) {
        if (canvas == own) continue;
        canvases.Add({canvas, canvas->IsComponentEnabled()});
        if (canvas->GetCamera()) ofCanvases.Add(canvas->GetCamera());
    }
    for (const Ref<Camera>& camera : FindEvery<Camera>(Inactive::Include))
        if (!ofCanvases.Contains(camera)) cameras.Add({camera, camera->IsComponentEnabled()});
    for (const Ref<Light>& light : FindEvery<Light>(Inactive::Include)) {
        lights.Add({light, light->IsComponentEnabled()});
        m_shadows.Add({light, light->CastsShadows()});
    }
}

void PerfProfiler::OnFrame()
{
    ++frames;
    time += Clock::UnscaledDelta();
    if (time >= 1) {
        Write(fpsField, std::to_string(frames) + "fps");
        frames = 0;
        time = 0;
    }
    for (const Ref<Toggle>& toggle : toggles)
        if (const Ref<IgnoreButtonInput> blocker = toggle ? toggle->GetComponent<IgnoreButtonInput>() : nullptr) DestroySoon(blocker);
}

template <class T>
static void SetAll(const List<std::pair<Ref<T>, bool>>& parts, bool on)
{
    for (const auto& [part, was] : parts)
        if (part) part->SetComponentEnabled(on && was);
}
void PerfProfiler::SetCameras(bool on) { SetAll(cameras, cameraEnable = on); }
void PerfProfiler::SetCanvases(bool on) { SetAll(canvases, canvasEnable = on); }
void PerfProfiler::SetLights(bool on) { SetAll(lights, lightEnable = on); }
void PerfProfiler::SetShadows(bool on)
{
    shadowEnable = on;
    for (const auto& [light, was] : m_shadows)
        if (light) light->SetCastsShadows(on && was);
}

void PerfProfiler::AddLowEndManager() { LowEndManager::Instance()->Init(); }
void PerfProfiler::SetResolution(float quality) { LowEndManager::SetResolution(quality); }
