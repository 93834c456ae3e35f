#include "store/screen/StoreConfirmModalLoader.h"

#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "store/screen/StoreConfirmModals.h"
#include "ui/stack/BackButtonManager.h"

DESCRIBE(StoreConfirmModalLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<StoreConfirmModals> StoreConfirmModalLoader::Controller()
{
    Load(_controller);
    return _controller;
}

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
    if (_controller) BackButtonManager::StopListening(Bind(_controller.get(), &StoreConfirmModals::OnClickOffersClose));
    Singleton::OnDestroyed();
}
