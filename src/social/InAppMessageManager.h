#pragma once
#include "core/Singleton.h"
#include "engine/core/Value.h"

// Messages of the maker's servers within the game.
class InAppMessageManager : public ZQXSingleton<InAppMessageManager> {
    COMPONENT(InAppMessageManager, ZQXSingleton<InAppMessageManager>)
public:
    void TriggerMessage(const std::string& placement, const Value& buttons);
};
