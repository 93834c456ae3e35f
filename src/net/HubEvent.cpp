#include "net/HubEvent.h"

#include "engine/core/Reset.h"

#include <utility>

static List<std::pair<void*, void (*)(void*)>>& All()
{
    static List<std::pair<void*, void (*)(void*)>> all;
    return all;
}

void HubEventReset::Add(void* event, void (*clear)(void*)) { All().Add({event, clear}); }

static const OnReload s_reset([] {
    for (const auto& [event, clear] : All()) clear(event);
});
