#pragma once
#include "core/ControllerLoader.h"
#include "ui/ClearUIForIphoneX.h"

// Covers the edges of a screen with a notch. On other devices it makes nothing.
class UIClearIphoneXLoader : public ControllerLoader<UIClearIphoneXLoader, ClearUIForIphoneX> {
    COMPONENT(UIClearIphoneXLoader, Singleton<UIClearIphoneXLoader>)
public:
    UIClearIphoneXLoader() : ControllerLoader("Prefabs/UI_Clear_IphoneX") {}
    void OnCreated() override;
};
