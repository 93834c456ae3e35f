#include "engine/core/Bus.h"

#include "engine/core/Guard.h"
#include "engine/core/List.h"
#include "engine/core/Reset.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <algorithm>
#include <unordered_map>

namespace {
struct Handlers {
    List<BusHandler> list; // a removed one is empty while messages are on their way
    int deliveries = 0;
};
struct Delayed {
    double due;
    BusMessage message;
};
}

static std::unordered_map<std::string, Handlers> s_handlers;
static std::vector<Delayed> s_delayed; // the next one first

static void Deliver(const BusMessage& message)
{
    auto found = s_handlers.find(message.key);
    if (found == s_handlers.end()) return;
    Handlers& handlers = found->second; // stays in place while others are added
    handlers.deliveries++;
    for (size_t i = 0; i < handlers.list.size(); i++) {
        BusHandler handler = handlers.list[i];
        try {
            if (handler.OwnerAlive()) handler(message);
        } catch (...) {
            ReportException("bus message " + message.key);
        }
    }
    if (--handlers.deliveries == 0)
        std::erase_if(handlers.list, [](const BusHandler& handler) { return !handler || !handler.OwnerAlive(); });
}

static void DeliverDelayed()
{
    auto end = std::find_if(s_delayed.begin(), s_delayed.end(), [](const Delayed& one) { return one.due > Clock::Game(); });
    std::vector<Delayed> due(std::move_iterator(s_delayed.begin()), std::move_iterator(end));
    s_delayed.erase(s_delayed.begin(), end);
    for (const Delayed& one : due) Deliver(one.message);
}
static const bool s_hooked = OnStep(FrameStep::DelayedMessages, DeliverDelayed);

void Bus::Add(const std::string& key, BusHandler handler)
{
    if (handler) s_handlers[key].list.push_back(std::move(handler));
}

void Bus::Remove(const std::string& key, const BusHandler& handler)
{
    auto found = s_handlers.find(key);
    if (found == s_handlers.end()) return;
    auto& [list, deliveries] = found->second;
    auto last = std::find(list.rbegin(), list.rend(), handler);
    if (last == list.rend()) return;
    if (deliveries > 0) *last = nullptr;
    else list.erase(std::next(last).base());
}

void Bus::Send(const Ref<Object>& sender, const std::string& key, Any data, float delay)
{
    BusMessage message{sender, key, std::move(data)};
    if (delay <= 0) return Deliver(message);
    double due = Clock::Game() + delay - 1e-6; // as a float, 0.1 s is a little more than six frames
    auto next = std::find_if(s_delayed.begin(), s_delayed.end(), [due](const Delayed& one) { return one.due > due; });
    s_delayed.insert(next, {due, std::move(message)});
}

void Bus::Clear()
{
    for (auto& [key, handlers] : s_handlers)
        for (BusHandler& handler : handlers.list) handler = nullptr;
    s_delayed.clear();
}
// Handlers go with their owners, and some of these outlive a reload.
static const OnReload s_reset([] { s_delayed.clear(); });
