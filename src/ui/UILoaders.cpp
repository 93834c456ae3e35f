#include "ui/UILoaders.h"

#include "analytics/PrimerPopupController_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MoreMenuController.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/MapCylinderController.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "gacha/FullscreenBlocker.h"
#include "store/StoreConfirmModals.h"
#include "store/StoreMain.h"
#include "superstars/EvoSequenceController.h"
#include "superstars/FrontEndWrestlerController.h"
#include "superstars/WrestlerRecruitDisplayController.h"
#include "superstars/WrestlerScreenFadeController.h"
#include "ui/BackButtonManager.h"
#include "ui/SimplePopupController.h"
#include "ui/ToastController.h"
#include "ui/UIToolTipController.h"

DESCRIBE(StoreLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}
DESCRIBE(StoreConfirmModalLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}
DESCRIBE(FrontEndWrestlerLoader) { SCENE("FrontEndScene"); }
DESCRIBE(MoreMainMenuLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}
DESCRIBE(TooltipLoader)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
    FIELD(targetCamera).Optional();
}
DESCRIBE(MapCylinderLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}
DESCRIBE(WrestlerRecruitDisplayLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}
DESCRIBE(EvoSequenceLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}
DESCRIBE(BlockFullscreenLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}
DESCRIBE(SimplePopupLoader)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    FIELDS(prefabPath)
    FIELD(targetCamera).Optional();
}

// ---- What they have in common

// The one object of a loader; made again when it is gone.
template <class L>
static const Ref<SceneObject>& ObjectOf(L& loader)
{
    if (!loader.templateObject)
        if (const Ref<SceneObject> prefab = Template::Load(loader.prefabPath))
            loader.templateObject = Instantiate(prefab, &loader.GetObject());
    return loader.templateObject;
}

// Some objects are used before their first frame, so it is brought forward. They keep it from running twice.
template <class T>
static void Start(T& part)
{
    if constexpr (requires { part.ForceEnable(); }) part.ForceEnable();
    if constexpr (requires { part.ForceStart(); }) {
        part.ForceStart();
    } else if constexpr (requires { part.isStartFuncCalled; }) {
        if (part.isStartFuncCalled) return;
        part.OnFirstFrame();
        part.isStartFuncCalled = true;
    }
}

static void ShowBy(const Ref<Camera>& camera, const Ref<SceneObject>& object)
{
    if (const Ref<Canvas> canvas = object ? object->GetComponent<Canvas>() : nullptr) canvas->SetCamera(camera);
}

template <class L, class T>
static Ref<T> PartOf(L& loader, Ref<T>& part)
{
    if (part || !ObjectOf(loader)) return part;
    part = loader.templateObject->template GetComponentBelow<T>(Inactive::Include);
    if (!part) return part;
    ShowBy(loader.targetCamera, loader.templateObject);
    Start(*part);
    return part;
}

static void RegisterMenu(const Ref<SceneObject>& object)
{
    const Ref<MenuBaseScript> panel = object->GetComponentBelow<MenuBaseScript>(Inactive::Include);
    if (panel && BottomMenuController::HasInstance()) BottomMenuController::Instance()->AddMenuBase(panel);
}

// For objects that are also panels of the bottom menu.
template <class L, class T>
static Ref<T> MenuOf(L& loader, Ref<T>& part)
{
    const bool isThere = bool(part);
    if (PartOf(loader, part) && !isThere) RegisterMenu(loader.templateObject);
    return part;
}

template <class L>
static void DestroyObjectOf(L& loader)
{
    if (loader.templateObject) DestroySoon(loader.templateObject);
    loader.templateObject = nullptr;
}

// ---- Each

Ref<StoreMain> StoreLoader::StoreMain() { return MenuOf(*this, _storeMain); }
List<std::string>* StoreLoader::newOffersIDSeen() { return _storeMain ? &_storeMain->newOffersIDSeen : nullptr; }
List<std::string>* StoreLoader::newOffersIDClicked() { return _storeMain ? &_storeMain->newOffersIDClicked : nullptr; }
List<bool>* StoreLoader::newOffersIDClickedBool() { return _storeMain ? &_storeMain->newOffersIDClickedBool : nullptr; }

void StoreLoader::DestroyController()
{
    DestroyObjectOf(*this);
    _storeMain = nullptr;
}

Ref<MoreMenuController> MoreMainMenuLoader::MoreMenuController() { return MenuOf(*this, _moreMenuController); }
void MoreMainMenuLoader::DestroyController()
{
    DestroyObjectOf(*this);
    _moreMenuController = nullptr;
}

Ref<UIToolTipController> TooltipLoader::ToolTipController()
{
    if (MenuOf(*this, _toolTipController) && LKGame_R50::HasInstance()) LKGame_R50::Instance()->TooltipInited = true;
    return _toolTipController;
}

Ref<MapCylinderController> MapCylinderLoader::MapCylinderController()
{
    if (_mapCylinderController || !MenuOf(*this, _mapCylinderController)) return _mapCylinderController;
    ShowBy(targetCamera, _mapCylinderController->CanvasRootNode);
    return _mapCylinderController;
}

Ref<SceneObject> FrontEndWrestlerLoader::LoadTemplateObject() { return ObjectOf(*this); }
Ref<FrontEndWrestlerController> FrontEndWrestlerLoader::FrontEndWrestlerController() { return PartOf(*this, _frontEndWrestlerController); }
Ref<WrestlerScreenFadeController> FrontEndWrestlerLoader::WrestlerScreenFadeController()
{
    return PartOf(*this, _wrestlerScreenFadeController);
}

Ref<WrestlerRecruitDisplayController> WrestlerRecruitDisplayLoader::Controller() { return PartOf(*this, _controller); }
Ref<EvoSequenceController> EvoSequenceLoader::Controller() { return PartOf(*this, _controller); }
Ref<FullscreenBlocker> BlockFullscreenLoader::Controller() { return PartOf(*this, _controller); }

Ref<SceneObject> SimplePopupLoader::LoadTemplateObject() { return ObjectOf(*this); }
Ref<SimplePopupController> SimplePopupLoader::SimplePopupController() { return PartOf(*this, _simplePopupController); }
Ref<ToastController> SimplePopupLoader::ToastController() { return PartOf(*this, _toastController); }
Ref<PrimerPopupController_R48> SimplePopupLoader::PrimerController() { return PartOf(*this, _primerController); }

Ref<StoreConfirmModals> StoreConfirmModalLoader::Controller() { return PartOf(*this, _controller); }

void StoreConfirmModalLoader::OnCreated()
{
    for (const Ref<StoreConfirmModalLoader>& other : FindEvery<StoreConfirmModalLoader>()) {
        if (other.get() == this) continue;
        other->Destroy(); // no longer the instance
        DestroySoon(&other->GetObject());
    }
    Singleton::OnCreated();
    SceneManager::KeepThroughLoads(GetObject());
}

void StoreConfirmModalLoader::OnDestroyed()
{
    if (_controller && BackButtonManager::HasInstance()) {
        BackButtonManager::Instance()->RemoveBackCall(Bind(_controller.get(), &StoreConfirmModals::OnClickOffersClose));
        BackButtonManager::Instance()->RemoveBackCall(Bind(_controller.get(), &StoreConfirmModals::OnClickGoldClose));
    }
    Singleton::OnDestroyed();
}
