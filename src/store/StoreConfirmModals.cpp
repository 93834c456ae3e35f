#include "store/StoreConfirmModals.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(StoreConfirmModals)
{
    SCENE("FrontEndScene");
}

int StoreConfirmModals::GetStoreConfirmModalLayer()
{
    NOT_BUILT();
    return -1;
}
void StoreConfirmModals::OnClickOffersClose() { NOT_BUILT(); }
void StoreConfirmModals::OnClickGoldClose() { NOT_BUILT(); }
