#include "ui/PopupTransitionStateController.h"

#include "ui/UIScreenR42.h"

DESCRIBE(PopupTransitionStateController) {}

void PopupTransitionStateController::OnStateExit(Animator& animator, const StateInfo& state, int)
{
    const bool comes = state.name == "IN_U_to_D" || state.name == "IN_L_to_R" || state.name == "IN_R_to_L";
    const bool goes = state.name == "OUT_D_to_U" || state.name == "OUT_L_to_R" || state.name == "OUT_R_to_L";
    const Ref<SceneObject> parent = animator.GetObject().GetParent();
    const Ref<UIScreenR42> screen = parent ? parent->GetComponent<UIScreenR42>() : nullptr;
    if (!screen) return;
    if (comes) screen->InroCallback();
    if (goes) screen->OutroCallback();
}
