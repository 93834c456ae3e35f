#include "store/screen/StoreConfirmModals.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Reset.h"
#include "store/offers/OffersDataManager.h"

static const OnReload s_reset([] { StoreConfirmModalEvent::onCloseStoreConfirmPopup.Clear(); });

DESCRIBE(StoreConfirmModals) { SCENE("FrontEndScene"); }

int StoreConfirmModals::GetStoreConfirmModalLayer()
{
    NOT_BUILT();
    return -1;
}
void StoreConfirmModals::OnClickOffersClose() { NOT_BUILT(); }
void StoreConfirmModals::OnClickGoldClose() { NOT_BUILT(); }
void StoreConfirmModals::Show(Callback<const Any&>, const Ptr<OffersData>&, const std::string&) { NOT_BUILT(); }
