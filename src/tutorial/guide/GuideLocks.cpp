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
    Ref<SceneObject> object;
    for (; !isOver() && !(object && !InputLock::IsLocked()); co_await NextFrame()) {
        object = target.Find();
        const bool wasPatient = waited < kPatience;
        if (!LoadingScreenController::HasInstance()) waited += Clock::UnscaledDelta();
        if (wasPatient && waited >= kPatience) InputLock::StopButtonLock();
    }
    if (isOver()) co_return;
    found(*object);
    InputLock::LockButtonInput({object});
    co_await RealSeconds(kSettling); // more buttons may have come meanwhile
    if (!isOver() && object) InputLock::LockButtonInput({object});
}
