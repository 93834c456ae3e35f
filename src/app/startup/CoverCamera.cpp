#include "app/startup/CoverCamera.h"

#include "core/EngineExtensions.h"
#include "core/ZQXUtils.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"

static constexpr const char* kServerLoading = "UI ServerLoadingCam";

static Ref<Camera> FindCamera(const char* layer)
{
    const int number = SceneObject::FindLayer(layer);
    return number < 0 ? nullptr : ZQXUtils::FindCameraForLayer(number);
}

void ShowByCoverCamera(const Component& cover, CoverLayers layers)
{
    const Ref<Canvas> canvas = cover.GetComponent<Canvas>();
    if (!canvas) return;

    const char* layer = layers == CoverLayers::WithServerLoading ? kServerLoading : "UI Particle";
    Ref<Camera> camera = FindCamera(layer);
    if (!camera) camera = canvas->GetCamera();
    if (!camera && layer == kServerLoading) camera = FindCamera(layer = "UI Particle");
    if (!camera) camera = FindCamera(layer = "UI");
    if (!camera) return; // the canvas lies over everything then

    canvas->SetCamera(camera);
    camera->GetObject().SetActive(true);
    camera->SetComponentEnabled(true);
    EngineExtensions::ChangeLayer(canvas->GetObject(), SceneObject::FindLayer(layer));
}

bool HasServerLoadingCamera() { return bool(FindCamera(kServerLoading)); }

void DisableCoverCamera(const Component& cover)
{
    const Ref<Canvas> canvas = cover.GetComponent<Canvas>();
    const Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
    if (camera && camera->GetObject().GetName() == kServerLoading) camera->SetComponentEnabled(false);
}
