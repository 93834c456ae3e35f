#include "ui/popups/PopupTransitionStateController.h"

#include "ui/stack/UIScreenR42.h"

DESCRIBE(PopupTransitionStateController) {}

void PopupTransitionStateController::OnStateExit(Animator& animator, const StateInfo& state, int)
{
    const bool comes = state.name == IN_UD || state.name == IN_LR || state.name == IN_RL;
    const bool goes = state.name == OUT_DU || state.name == OUT_LR || state.name == OUT_RL;
    const Ref<SceneObject> parent = animator.GetObject().GetParent();
    const Ref<UIScreenR42> screen = parent ? parent->GetComponent<UIScreenR42>() : nullptr;
    if (!screen) return;
    if (comes) screen->InroCallback();
    if (goes) screen->OutroCallback();
}
