#pragma once
#include "ui/stack/UILoader.h"

class StoreConfirmModals;

// Makes the store's confirmation popups when they are first needed. It outlives its scene.
class StoreConfirmModalLoader : public UILoader<StoreConfirmModalLoader> {
    COMPONENT(StoreConfirmModalLoader, Singleton<StoreConfirmModalLoader>)
public:
    StoreConfirmModalLoader() : UILoader("Prefabs/UI_FrontEnd_Store_ConfirmModals") {}
    Ref<StoreConfirmModals> Controller();

    void OnCreated() override; // the newest loader replaces those of earlier scenes
    void OnDestroyed() override;

    bool modalShown = false;

private:
    Ref<StoreConfirmModals> _controller;
};
