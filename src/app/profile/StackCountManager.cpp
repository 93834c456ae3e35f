#include "app/profile/StackCountManager.h"

#include "engine/core/Numbers.h"

#include <bit>

DESCRIBE(StackCountManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

int StackCountManager::GetIndex(StackCountType type) { return std::countr_zero(unsigned(type)); }

int StackCountManager::Get(StackCountType types) const
{
    double sum = 0;
    for (size_t i = 0; i < StackCounts.size(); ++i)
        if (int(types) >> i & 1) sum += StackCounts[i];
    return ToInt(sum);
}

void StackCountManager::Set(StackCountType type, int count)
{
    if (count != Get(type)) Increment(type, ToInt(double(count) - Get(type)));
}

void StackCountManager::Increment(StackCountType type, int delta)
{
    int& count = StackCounts[size_t(GetIndex(type))];
    count = ToInt(double(count) + delta);
    DispatchChangedEvent(type);
}

void StackCountManager::DispatchChangedEvent(StackCountType type)
{
    const auto followers = OnStackCountChangedEvents; // a copy: a follower may subscribe or leave when it is told
    for (const auto& [types, changed] : followers)
        if (int(types) & int(type)) changed(Get(types));
}

void StackCountManager::SubscribeToChanged(StackCountType types, Callback<int> callback)
{
    OnStackCountChangedEvents.Make(types) += callback;
    callback(Get(types));
}
void StackCountManager::UnsubscribeFromChanged(StackCountType types, const Callback<int>& callback)
{
    if (Event<int>* changed = OnStackCountChangedEvents.Find(types)) *changed -= callback;
}
