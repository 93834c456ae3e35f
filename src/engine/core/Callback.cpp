#include "engine/core/Callback.h"

UntypedFunction::Target::~Target() = default;

UntypedFunction::UntypedFunction() = default;
UntypedFunction::UntypedFunction(Object* owner, Target* target) : m_target(target), m_link(Share(owner->GetLink())), m_owner(owner) {}
UntypedFunction::UntypedFunction(Shared* owner, Target* target) : m_target(target), m_held(owner->shared_from_this()), m_owner(owner) {}
UntypedFunction::~UntypedFunction() { Drop(m_link); }

UntypedFunction::UntypedFunction(const UntypedFunction& other)
    : m_target(other.m_target), m_link(Share(other.m_link)), m_held(other.m_held), m_owner(other.m_owner)
{
}

UntypedFunction::UntypedFunction(UntypedFunction&& other) noexcept
    : m_target(std::move(other.m_target)),
      m_link(std::exchange(other.m_link, nullptr)),
      m_held(std::move(other.m_held)),
      m_owner(other.m_owner)
{
}

UntypedFunction& UntypedFunction::operator=(UntypedFunction other) noexcept
{
    std::swap(m_target, other.m_target);
    std::swap(m_link, other.m_link);
    std::swap(m_held, other.m_held);
    std::swap(m_owner, other.m_owner);
    return *this;
}

void UntypedFunction::SetTarget(Target* target) { m_target.reset(target); }

bool UntypedFunction::Equals(const UntypedFunction& other) const
{
    if (m_owner != other.m_owner) return false;
    if (IsCopyOf(other)) return true;
    return m_target && other.m_target && std::memcmp(m_target->identity, other.m_target->identity, sizeof m_target->identity) == 0;
}
