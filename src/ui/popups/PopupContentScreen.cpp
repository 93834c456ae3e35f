#include "ui/popups/PopupContentScreen.h"

#include "engine/ui/Button.h"
#include "ui/popups/PopupFrameController.h"

DESCRIBE(PopupContentScreen) { FIELDS(frameRoot, contentRoot) }

void PopupContentScreen::Setup()
{
    popupFrame = PopupFrameController::CreatePopupScreenFrame(*this, frameRoot, contentRoot, "LOC: Modal Name", true);
    if (!popupFrame) return;
    for (const Ref<Button>& button : {popupFrame->buttonYes, popupFrame->buttonNo, popupFrame->buttonOK, popupFrame->buttonPurchase})
        button->GetObject().SetActive(false);
}
