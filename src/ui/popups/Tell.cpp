#include "ui/popups/Tell.h"

#include "core/ZQXLocalization.h"
#include "ui/popups/SimplePopupController.h"

void Tell(std::string_view title, std::string_view body, Callback<> then)
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowMessageWithCallback(ZQXLocalization::Get(title), ZQXLocalization::Get(body), std::move(then));
}
