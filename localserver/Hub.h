#pragma once
#include "engine/core/Value.h"
#include "localserver/Transport.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

// The real-time hubs: calls in both directions in MessagePack over a WebSocket.
class Hub {
public:
    // Answers one call of the game. What it throws goes back as the call's error.
    using Method = std::function<Value(const std::string& name, const ValueList& arguments)>;

    explicit Hub(Method method) : m_method(std::move(method)) {}
    static Reply Negotiate();
    void Open(const Request& request, std::shared_ptr<Socket> socket);
    // Calls the game, on every connection whose path begins like this.
    void Call(const std::string& path, const std::string& name, const ValueList& arguments);
    bool IsOpen(const std::string& path) const; // whether anybody would hear that

    std::string phone; // on which the player has signed in last: others stay connected, but hear nothing, and are not heard

private:
    struct Connection {
        std::string path, phone;
        std::weak_ptr<Socket> socket;
        bool greeted = false;
        std::string rest; // of a message that has not arrived whole
    };

    void Read(Connection& connection, Socket& socket, const std::string& bytes);
    void Handle(const Connection& connection, Socket& socket, const Value& message);
    bool IsOld(const Connection& connection) const { return !connection.phone.empty() && !phone.empty() && connection.phone != phone; }

    Method m_method;
    std::vector<std::shared_ptr<Connection>> m_connections;
};
