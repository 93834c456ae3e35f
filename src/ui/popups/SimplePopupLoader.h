#pragma once
#include "ui/stack/UILoader.h"

class PrimerPopupController_R48;
class SimplePopupController;
class ToastController;

// Makes the layer of popups and toasts, above all screens, when it is first needed.
class SimplePopupLoader : public UILoader<SimplePopupLoader> {
    COMPONENT(SimplePopupLoader, Singleton<SimplePopupLoader>)
public:
    SimplePopupLoader() : UILoader("Prefabs/UI_SimplePopup") {}
    Ref<::SimplePopupController> SimplePopupController();
    Ref<::ToastController> ToastController();
    Ref<PrimerPopupController_R48> PrimerController();

private:
    Ref<::SimplePopupController> _simplePopupController;
    Ref<::ToastController> _toastController;
    Ref<PrimerPopupController_R48> _primerController;
};
