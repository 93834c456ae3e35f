#include "tutorial/TutorialObject.h"

#include "engine/core/NotBuilt.h"
#include "engine/scene/SceneObject.h"
#include "tutorial/TutorialController.h"

DESCRIBE(TutorialObject) { FIELDS(TutorialState) }

void TutorialObject::Attach(const Ref<SceneObject>& target, const std::string& state)
{
    NOT_BUILT(); // and tell the runner once tables and profile are there
    for (const Ref<TutorialObject>& known : target->GetComponents<TutorialObject>())
        if (known->TutorialState == state) return;
    target->AddComponent<TutorialObject>().TutorialState = state;
}

void TutorialObject::OnPointerClick(PointerEvent&)
{
    if (TutorialController::HasInstance()) TutorialController::Instance()->OnEventEntered(&GetObject());
}
