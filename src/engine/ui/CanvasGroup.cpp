#include "engine/ui/CanvasGroup.h"

#include "engine/scene/ComponentCast.h"
#include "engine/ui/Control.h"

DESCRIBE(CanvasGroup)
{
    LOOK("Helper");
    FIELDS(m_alpha, m_interactable, m_catchesTouches, m_ignoresParents)
}

void CanvasGroup::OnEnabled() { GetObject().MarkChanged(); }
void CanvasGroup::OnDisabled() { GetObject().MarkChanged(); }

void CanvasGroup::SetAlpha(float alpha)
{
    if (std::exchange(m_alpha, alpha) != alpha) GetObject().MarkChanged();
}

void CanvasGroup::SetInteractable(bool interactable)
{
    if (std::exchange(m_interactable, interactable) != interactable) ShowStates();
}

void CanvasGroup::ShowStates() const
{
    for (const Ref<Control>& control : GetComponentsBelow<Control>()) control->ShowState();
}

static bool AllGroupsAbove(const SceneObject& object, bool (CanvasGroup::*allow)() const)
{
    for (const SceneObject* at = &object; at; at = at->ParentInPlace()) {
        for (Component* component : at->ComponentsInPlace()) {
            if (!component->IsComponentEnabled()) continue;
            const CanvasGroup* group = AsKind<CanvasGroup>(*component);
            if (!group) continue;
            if (!(group->*allow)()) return false;
            if (group->IgnoresParents()) return true;
        }
    }
    return true;
}

bool CanvasGroup::AllowsInteraction(const SceneObject& object) { return AllGroupsAbove(object, &CanvasGroup::IsInteractable); }
bool CanvasGroup::AllowsTouches(const SceneObject& object) { return AllGroupsAbove(object, &CanvasGroup::CatchesTouches); }
