#include "gacha/GrabbagShowInfoPromptController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"

DESCRIBE(GrabbagShowInfoPromptController) { TEMPLATE("Prefabs/frontEnd_grabbag_showinfo"); }
DESCRIBE(GrabbagShowInfoPromptContentDrag) { FIELDS(grabbagShowInfoPromptController) }

Routine GrabbagShowInfoPromptController::PushRoutine(Ptr<ScreenInfo> info)
{
    CallbackAfterClose = info ? info->TryGet<Callback<>>("callback") : nullptr;
    if (!PlayerInfoScript::Player().didShowInfo) {
        PlayerInfoScript::Player().TriggerShowInfo();
        PlayerInfoScript::Instance()->SaveLK();
    }
    co_await UIScreen::PushRoutine(info);
}

void GrabbagShowInfoPromptController::OnClickClose()
{
    Back();
    std::exchange(CallbackAfterClose, nullptr)();
}
