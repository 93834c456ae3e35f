#include "app/home/HomeCarouselDrag.h"

#include "app/home/MainMenuController.h"

DESCRIBE(HomeCarouselDrag) {}

void HomeCarouselDrag::OnBeginDrag(PointerEvent&) { MainMenuController::Instance()->OnBeginDrag(); }
void HomeCarouselDrag::OnEndDrag(PointerEvent&) { MainMenuController::Instance()->OnEndDrag(); }
