#include "app/home/TopMenuTitleBarController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(TopMenuTitleBarController) { SCENE("FrontEndScene"); }

void TopMenuTitleBarController::ShowTitleBar(const std::string&) { NOT_BUILT(); }
void TopMenuTitleBarController::HideTitleBar(bool, const std::string&) { NOT_BUILT(); }
bool TopMenuTitleBarController::IsVisible() const
{
    NOT_BUILT();
    return false;
}
void TopMenuTitleBarController::UpdateNodeBestScore() { NOT_BUILT(); }
