#include "tutorial/guide/GuideLocks.h"

#include "app/startup/LoadingScreenController.h"
#include "core/InputLock.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"
#include "ui/popups/SimplePopupController.h"

void CloseOrdinaryPopup()
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController& popup = *SimplePopupController::Instance();
    if (popup.GetPopupPriority() == SimplePopupController::PopupPriority::Normal) popup.OnClickClose();
}

Routine LeadTo(GuidedTarget target, Function<bool> isOver, Callback<SceneObject&> found)
{
    constexpr double kPatience = 30, kSettling = 0.3; // s
    InputLock::LockButtonInput({});
    double waited = 0;
    Ref<SceneObject> known;
    while (!isOver()) {
        const Ref<SceneObject> object = target.Find();
        if (object && object != known) { // at once: a finger may be quick
            found(*object);
            if (isOver()) co_return;
            InputLock::LockButtonInput({object});
        }
        known = object;
        if (object && !InputLock::IsLocked()) break;
        const bool wasPatient = waited < kPatience;
        if (!LoadingScreenController::HasInstance()) waited += Clock::UnscaledDelta();
        if (wasPatient && waited >= kPatience) InputLock::StopButtonLock();
        co_await NextFrame();
    }
    co_await RealSeconds(kSettling); // more buttons may have come meanwhile
    if (!isOver() && known) InputLock::LockButtonInput({known});
}
