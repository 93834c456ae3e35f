#pragma once
#include "core/EventDispatcher.h"

#include <atomic>

// An event that happens once. A listener that is added afterwards is called at once.
class ReadyEventDispatcher : public EventDispatcher<> {
public:
    bool IsReady() const { return ready; }
    void AddListener(Callback<> listener) override
    {
        if (ready) listener();
        else EventDispatcher::AddListener(std::move(listener));
    }
    void FireEvent() override
    {
        ready = true;
        EventDispatcher::FireEvent();
        ClearListeners();
    }

private:
    std::atomic<bool> ready = false;
};
