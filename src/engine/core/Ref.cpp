#include "engine/core/Ref.h"

Object::Object() : m_link(new Link{this}) {}
Object::~Object()
{
    m_link->alive = false;
    m_link->memory = nullptr;
    Drop(m_link);
}

UntypedRef& UntypedRef::operator=(UntypedRef other) noexcept
{
    std::swap(m_link, other.m_link);
    std::swap(m_object, other.m_object);
    return *this;
}

void UntypedRef::FollowCopy()
{
    if (!m_link || !m_link->copy) return;
    const ptrdiff_t place = static_cast<char*>(m_object) - reinterpret_cast<char*>(m_link->memory);
    *this = UntypedRef(m_link->copy->GetLink(), reinterpret_cast<char*>(m_link->copy) + place);
}
