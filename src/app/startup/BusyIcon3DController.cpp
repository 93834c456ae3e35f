#include "app/startup/BusyIcon3DController.h"

#include "app/startup/CoverCamera.h"
#include "app/startup/TemplateLoaders.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXUtils.h"
#include "engine/scene/Scene.h"

DESCRIBE(BusyIcon3DController)
{
    TEMPLATE("Prefabs/GVX_LogoPanel");
    FIELDS(busyIconRoot, spinningRoot, loadingIconRoot)
    OPTIONAL_FIELDS(loadingLabelRoot)
}

Ref<BusyIcon3DController> BusyIcon3DController::Instance() { return GVXLogoPanelLoader::Find(); }

void BusyIcon3DController::Show(bool show)
{
    const Ref<BusyIcon3DController> icon = Instance();
    if (!icon) return;
    icon->shouldShow = show;
    icon->EnableBusyIcon(show);
}

void BusyIcon3DController::EnableBusyIcon(bool enable)
{
    for (const Ref<SceneObject>& part : {busyIconRoot, spinningRoot, loadingIconRoot, loadingLabelRoot})
        if (part) part->SetActive(enable && shouldShow);
}

bool BusyIcon3DController::isOn() const { return busyIconRoot && busyIconRoot->IsActiveItself(); }

void BusyIcon3DController::RemapIconToCam(bool isLoading)
{
    ShowByCoverCamera(*this, isLoading && HasServerLoadingCamera() ? CoverLayers::WithServerLoading : CoverLayers::Usual);
    EnableBusyIcon(true);
}

Ref<Camera> BusyIcon3DController::FindCameraForLayer(int layer) { return ZQXUtils::FindCameraForLayer(layer); }

Ref<Camera> BusyIcon3DController::FindCameraForLayer(int layer, const List<Ref<Camera>>& cameras)
{
    return ZQXUtils::FindCameraForLayer(layer, cameras);
}

void BusyIcon3DController::OnEnabled() { Follow(this, SceneManager::onSceneLoaded, &BusyIcon3DController::OnSceneLoaded); }

void BusyIcon3DController::OnFirstFrame()
{
    shouldShow = false;
    RemapIconToCam();
}

void BusyIcon3DController::OnSceneLoaded(Ref<Scene>, LoadMode)
{
    shouldShow = false;
    EnableBusyIcon(false);
}
