#pragma once
#include "core/Singleton.h"

class Camera;
class EvoSequenceController;
class FrontEndWrestlerController;
class FullscreenBlocker;
class MapCylinderController;
class MoreMenuController;
class PrimerPopupController_R48;
class SimplePopupController;
class StoreConfirmModals;
class StoreMain;
class ToastController;
class UIToolTipController;
class WrestlerRecruitDisplayController;
class WrestlerScreenFadeController;

// A loader stands in a scene and owns one large object, which it makes when somebody first asks for a component of it.
// What it hands out is none when the template is missing.
//
//     Ref<SimplePopupController> popup = SimplePopupLoader::Instance()->SimplePopupController();
template <class Self>
class UILoader : public Singleton<Self> {
public:
    std::string prefabPath;
    Ref<Camera> targetCamera; // shows the object's canvas
    Ref<SceneObject> templateObject;

protected:
    explicit UILoader(std::string_view path) : prefabPath(path) {}
};

class StoreLoader : public UILoader<StoreLoader> {
    COMPONENT(StoreLoader, Singleton<StoreLoader>)
public:
    StoreLoader() : UILoader("Prefabs/UI_FrontEnd_Store") {}
    Ref<::StoreMain> StoreMain();
    void DestroyController(); // the next request makes it again

    // What the store remembers of new offers; none before it is loaded.
    List<std::string>* newOffersIDSeen();
    List<std::string>* newOffersIDClicked();
    List<bool>* newOffersIDClickedBool();

    bool goStoreFromDeeplink = false;

private:
    Ref<::StoreMain> _storeMain;
};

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

class FrontEndWrestlerLoader : public UILoader<FrontEndWrestlerLoader> {
    COMPONENT(FrontEndWrestlerLoader, Singleton<FrontEndWrestlerLoader>)
public:
    FrontEndWrestlerLoader() : UILoader("Prefabs/FrontEnd_WrestlerController") {}
    Ref<SceneObject> LoadTemplateObject();
    Ref<::FrontEndWrestlerController> FrontEndWrestlerController();
    Ref<::WrestlerScreenFadeController> WrestlerScreenFadeController();

private:
    Ref<::FrontEndWrestlerController> _frontEndWrestlerController;
    Ref<::WrestlerScreenFadeController> _wrestlerScreenFadeController;
};

class MoreMainMenuLoader : public UILoader<MoreMainMenuLoader> {
    COMPONENT(MoreMainMenuLoader, Singleton<MoreMainMenuLoader>)
public:
    MoreMainMenuLoader() : UILoader("Prefabs/UI_FrontEnd_More_Main") {}
    Ref<::MoreMenuController> MoreMenuController();
    void DestroyController();

private:
    Ref<::MoreMenuController> _moreMenuController;
};

class TooltipLoader : public UILoader<TooltipLoader> {
    COMPONENT(TooltipLoader, Singleton<TooltipLoader>)
public:
    TooltipLoader() : UILoader("Prefabs/UI_FrontEnd_Tooltip") {}
    Ref<UIToolTipController> ToolTipController();

private:
    Ref<UIToolTipController> _toolTipController;
};

class MapCylinderLoader : public UILoader<MapCylinderLoader> {
    COMPONENT(MapCylinderLoader, Singleton<MapCylinderLoader>)
public:
    MapCylinderLoader() : UILoader("Prefabs/FrontEnd_MapCylinder") {}
    Ref<::MapCylinderController> MapCylinderController();

private:
    Ref<::MapCylinderController> _mapCylinderController;
};

class WrestlerRecruitDisplayLoader : public UILoader<WrestlerRecruitDisplayLoader> {
    COMPONENT(WrestlerRecruitDisplayLoader, Singleton<WrestlerRecruitDisplayLoader>)
public:
    WrestlerRecruitDisplayLoader() : UILoader("Prefabs/UI_All_Recruit_WrestlerDisplay") {}
    Ref<WrestlerRecruitDisplayController> Controller();

    bool IsRecruiting = false;

private:
    Ref<WrestlerRecruitDisplayController> _controller;
};

class EvoSequenceLoader : public UILoader<EvoSequenceLoader> {
    COMPONENT(EvoSequenceLoader, Singleton<EvoSequenceLoader>)
public:
    EvoSequenceLoader() : UILoader("Prefabs/UI_EvoSequence_Canvas") {}
    Ref<EvoSequenceController> Controller();

private:
    Ref<EvoSequenceController> _controller;
};

class BlockFullscreenLoader : public UILoader<BlockFullscreenLoader> {
    COMPONENT(BlockFullscreenLoader, Singleton<BlockFullscreenLoader>)
public:
    BlockFullscreenLoader() : UILoader("Prefabs/UI_FrontEnd_Blocker_Fullscreen") {}
    Ref<FullscreenBlocker> Controller();

private:
    Ref<FullscreenBlocker> _controller;
};

// The layer of popups and toasts, above all screens.
class SimplePopupLoader : public UILoader<SimplePopupLoader> {
    COMPONENT(SimplePopupLoader, Singleton<SimplePopupLoader>)
public:
    SimplePopupLoader() : UILoader("Prefabs/UI_SimplePopup") {}
    Ref<SceneObject> LoadTemplateObject();
    Ref<::SimplePopupController> SimplePopupController();
    Ref<::ToastController> ToastController();
    Ref<PrimerPopupController_R48> PrimerController();

private:
    Ref<::SimplePopupController> _simplePopupController;
    Ref<::ToastController> _toastController;
    Ref<PrimerPopupController_R48> _primerController;
};
