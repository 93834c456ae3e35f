/*
 * Requests the edge controller and activates it when the loader is created, but only where
 * isIPhoneX() is true.
 */
#include "app/startup/UIClearIphoneXLoader.h"

#include "ui/SetCanvasBounds.h"

DESCRIBE(UIClearIphoneXLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void UIClearIphoneXLoader::OnCreated()
{
    ControllerLoader::OnCreated();
    if (!SetCanvasBounds::isIPhoneX()) return;
    if (const Ref<ClearUIForIphoneX> edges = Controller()) edges->Activate();
}
