/*
 * Builds the store screen on the first request and keeps it until DestroyController drops it. The
 * list getters return pointers into that living screen, or null without one, so don't hold them
 * across DestroyController.
 */
#include "store/screen/StoreLoader.h"

#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "store/screen/StoreMain.h"

DESCRIBE(StoreLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<StoreMain> StoreLoader::StoreMain()
{
    if (Load(_storeMain)) {
        // A newly loaded screen goes through its first frame here, so the caller gets it with
        // OnFirstFrame already done.
        _storeMain->ForceEnable();
        RunFirstFrameEarly(*_storeMain);
        UILoading::AddToBottomMenu(templateObject);
    }
    return _storeMain;
}

void StoreLoader::DestroyController()
{
    DestroySoon(templateObject);
    templateObject = nullptr;
    _storeMain = nullptr;
}

List<std::string>* StoreLoader::newOffersIDSeen() { return _storeMain ? &_storeMain->newOffersIDSeen : nullptr; }
List<std::string>* StoreLoader::newOffersIDClicked() { return _storeMain ? &_storeMain->newOffersIDClicked : nullptr; }
List<bool>* StoreLoader::newOffersIDClickedBool() { return _storeMain ? &_storeMain->newOffersIDClickedBool : nullptr; }
