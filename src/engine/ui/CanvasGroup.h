#pragma once
#include "engine/scene/Component.h"

// Fades or switches everything below it.
class CanvasGroup : public Component {
    COMPONENT(CanvasGroup, Component)
public:
    float GetAlpha() const { return m_alpha; }
    void SetAlpha(float alpha);
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable);
    bool CatchesTouches() const { return m_catchesTouches; }
    void SetCatchesTouches(bool catches) { m_catchesTouches = catches; }
    bool IgnoresParents() const { return m_ignoresParents; }

    // Whether the groups above an object let it be used, and touched at all.
    static bool AllowsInteraction(const SceneObject& object);
    static bool AllowsTouches(const SceneObject& object);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowStates() const; // of the controls below

    float m_alpha = 1;
    bool m_interactable = true, m_catchesTouches = true, m_ignoresParents = false;
};
