#include "core/BusComponent.h"

DESCRIBE(BusComponent) {}

void BusComponent::Listen(int slot, std::vector<Listened> handlers)
{
    std::vector<Listened>& latest = m_latest[slot];
    m_earlier.insert(m_earlier.end(), latest.begin(), latest.end());
    latest = std::move(handlers);
    for (const auto& [key, handler] : latest) Bus::Add(std::to_string(key), handler);
}

void BusComponent::Remove(std::vector<Listened>& handlers)
{
    for (const auto& [key, handler] : handlers) Bus::Remove(std::to_string(key), handler);
    handlers.clear();
}

void BusComponent::RemoveAllListener()
{
    for (std::vector<Listened>& handlers : m_latest) Remove(handlers);
}

void BusComponent::OnDestroyed()
{
    RemoveAllListener();
    Remove(m_earlier);
}

void BusComponent::Send(int key, Any data, float delay) { Bus::Send(this, std::to_string(key), std::move(data), delay); }
