#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"
#include "engine/core/List.h"

// Messages of the maker's servers within the game.
class InAppMessageManager : public ZQXSingleton<InAppMessageManager> {
    COMPONENT(InAppMessageManager, ZQXSingleton<InAppMessageManager>)
public:
    // `buttons`: what the buttons of the message do, one for each.
    void TriggerMessage(const std::string& placement, const List<Callback<>>& buttons = {});
};
