#include "store/screen/StoreMain.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(StoreMain) { SCENE("FrontEndScene"); }

bool StoreMain::IsShown()
{
    NOT_BUILT();
    return false;
}
void StoreMain::OnFocusManually() { NOT_BUILT(); }
void StoreMain::RefreshTab(bool keepOfferScrollerPos) { NOT_BUILT(); }
void StoreMain::OnClickTab(const std::string& tab) { NOT_BUILT(); }
Routine StoreMain::ScrollToCashOrCoinSection(bool)
{
    NOT_BUILT();
    co_return;
}
void StoreMain::OnPlayerClickNewOffer(const std::string&) { NOT_BUILT(); }
void StoreMain::OfferConfirmModalCallback(const Any&) { NOT_BUILT(); }

void StoreMain::SidebarOpenOfferModal(const std::string&) { NOT_BUILT(); }

Ref<SceneObject> StoreMain::AddBestOffer(const std::string&, const Ref<SceneObject>&)
{
    NOT_BUILT();
    return nullptr;
}
