#pragma once
#include "engine/core/Bus.h"
#include "engine/scene/Component.h"

enum class ServerActions : int;
enum class UserActions : int;
enum class Steps : int;
enum class CommonActions : int;

template <class E>
concept BusKey =
    std::is_same_v<E, ServerActions> || std::is_same_v<E, UserActions> || std::is_same_v<E, Steps> || std::is_same_v<E, CommonActions>;

// A component that talks on the message bus. Messages are keyed by the number of an enumeration's value alone, and some
// numbers belong to two enumerations, so a handler must test the type of the data.
class BusComponent : public Component {
    COMPONENT(BusComponent, Component)
public:
    template <BusKey E>
    using Handlers = std::initializer_list<std::pair<E, BusHandler>>;

    // Registers at once. The handlers leave the bus with the component.
    template <BusKey E>
    void AddListener(Handlers<E> handlers)
    {
        std::vector<Listened> listened;
        for (const auto& [value, handler] : handlers) listened.push_back({int(value), handler});
        Listen(SlotOf<E>(), std::move(listened));
    }
    // Removes what the last AddListener of each enumeration has added.
    void RemoveAllListener();
    // Delay in seconds of game time; without one the handlers run inside the call.
    template <BusKey E>
    void SendEventMessage(E value, Any data = {}, float delay = 0)
    {
        Send(int(value), std::move(data), delay);
    }

    void OnDestroyed() override;

private:
    struct Listened {
        int key;
        BusHandler handler;
    };
    template <class E>
    static constexpr int SlotOf()
    {
        return std::is_same_v<E, ServerActions> ? 0 : std::is_same_v<E, UserActions> ? 1 : std::is_same_v<E, Steps> ? 2 : 3;
    }
    void Listen(int slot, std::vector<Listened> handlers);
    static void Remove(std::vector<Listened>& handlers);
    void Send(int key, Any data, float delay);

    std::vector<Listened> m_latest[4]; // what the last AddListener of each enumeration has added
    std::vector<Listened> m_earlier;   // what the calls before it have added; still on the bus
};
