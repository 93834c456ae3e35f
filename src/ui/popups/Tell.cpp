#include "ui/popups/Tell.h"

#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

void Tell(std::string_view title, std::string_view body, Callback<> then)
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowMessageWithCallback(ZQXLocalization::Get(title), ZQXLocalization::Get(body), std::move(then));
}

void Toast(std::string_view key) { ToastText(ZQXLocalization::Get(key)); }
void ToastText(const std::string& text) { ToastController::ShowInformationalToast(text); }
