#pragma once
#include "engine/core/Any.h"
#include "engine/core/Callback.h"

#include <string>

struct BusMessage {
    Ref<Object> sender;
    std::string key;
    Any data; // handlers test its type: two different messages may share a key
};
using BusHandler = Callback<const BusMessage&>;

// Messages by key to whoever listens, in the order in which the handlers were added. Handlers of destroyed owners are
// skipped; one that fails does not stop the others.
class Bus {
public:
    // Both take effect at once, also while a message is on its way.
    static void Add(const std::string& key, BusHandler handler);
    static void Remove(const std::string& key, const BusHandler& handler); // the last equal one
    // Without a delay the handlers run inside the call, otherwise after so many seconds of game time.
    static void Send(const Ref<Object>& sender, const std::string& key, Any data = {}, float delay = 0);
    static void Clear(); // removes all handlers and drops what is delayed
};
