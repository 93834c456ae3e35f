#include "core/Follow.h"

DESCRIBE(WhileOn) {}

void WhileOn::Add(const Component& component, Callback<> end)
{
    Ref<WhileOn> ends = component.GetComponent<WhileOn>();
    if (!ends) ends = &component.GetObject().AddComponent<WhileOn>();
    ends->m_ends.Add(std::move(end));
}

void WhileOn::OnDisabled()
{
    for (const Callback<>& end : std::exchange(m_ends, {})) end();
}

Routine CallEverySecond(Callback<> call)
{
    for (;;) {
        call();
        co_await RealSeconds(1);
    }
}
