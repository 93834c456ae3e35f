#pragma once
#include "engine/core/Value.h"

#include <functional>
#include <string>

// Rooms in which players meet before they face a boss together. Here the player is alone, and every call is answered at once.
class Lobby {
public:
    // Calls the game back, after the answer to its own call has gone out.
    using Event = std::function<void(const std::string& name, const ValueList& arguments)>;

    Lobby(const Value& player, Event event) : m_player(player), m_event(std::move(event)) {}
    // Throws std::runtime_error for a method that no lobby has.
    Value Call(const std::string& method, const ValueList& arguments);

private:
    Value Done(const std::string& result = "") const;

    Value m_player;
    Event m_event;
    Value m_rooms = ValueMap{};
};
