#include "engine/scene/Component.h"

#include "engine/scene/Life.h"

DESCRIBE(Component) {}

SceneObject& Component::GetObject() const
{
    if (m_destroyed || !m_object) ThrowMissing<SceneObject>();
    return *m_object;
}

Transform& Component::GetTransform() const { return GetObject().GetTransform(); }

void Component::SetComponentEnabled(bool enabled)
{
    if (m_enabled == enabled) return;
    m_enabled = enabled;
    if (!m_object || m_destroyed) return;
    if (enabled && m_created && m_object->IsActive()) Life::Wake(*this);
    else if (!enabled && m_running) Life::Disable(*this);
    m_object->MarkChanged();
}
