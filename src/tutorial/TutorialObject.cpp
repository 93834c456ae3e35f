#include "tutorial/TutorialObject.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/scene/Find.h"
#include "engine/ui/Button.h"
#include "tutorial/TutorialController.h"

DESCRIBE(TutorialObject) { OPTIONAL_FIELDS(TutorialState) }
DESCRIBE(TutorialDragObject) {}

TutorialObject& TutorialObject::Attach(const Ref<SceneObject>& target, const std::string& state)
{
    for (const Ref<TutorialObject>& known : target->GetComponents<TutorialObject>())
        if (known->TutorialState == state) return *known;
    TutorialObject& added = target->AddComponent<TutorialObject>();
    added.TutorialState = state;
    added.CheckInit();
    return added;
}

void TutorialObject::CheckInit()
{
    if (mInitialized || !TutorialController::HasInstance() || !PlayerInfoScript::HasInstance() ||
        !PlayerInfoScript::Instance()->IsInitialized)
        return;
    if (!TutorialState.empty()) TutorialController::Instance()->AddStateObject(*this);
    mInitialized = true;
}

void TutorialObject::PressInstead(const std::string& name)
{
    const Ref<SceneObject> other = FindObject(name);
    m_instead = other ? other->GetComponent<Button>() : nullptr;
    m_resting = m_instead ? GetComponent<Button>() : nullptr;
    if (m_resting) m_resting->SetComponentEnabled(false);
}

void TutorialObject::OnDestroyed()
{
    if (m_resting) m_resting->SetComponentEnabled(true);
}

void TutorialObject::OnPress()
{
    if (m_instead) m_instead->Click();
    if (TutorialController::HasInstance()) TutorialController::Instance()->OnEventEntered(&GetObject());
}
