#include "ui/popups/WebPage.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/system/Device.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"

void ShowWebPage(const std::string& address)
{
    if (address.empty()) return;
    ReadingPause::Begin(); // a double tap would open it twice
    if (Device::OpenUrl(address)) return;
    if (const Ref<SimplePopupController> popup = SimplePopupController::Instance())
        popup->ShowMessage(ZQXLocalization::Get("!!NO_BROWSER_TITLE"), ZQXLocalization::Fill("!!NO_BROWSER_BODY", address));
}
