#include "localserver/Hub.h"

#include "engine/core/Json.h"
#include "engine/net/HubFrames.h"
#include "localserver/Answers.h"

#include <algorithm>
#include <stdexcept>

using HubFrames::kEndOfGreeting;

static constexpr int kNormalClosure = 1000;

Reply Hub::Negotiate()
{
    Value transport = ValueMap{{"transport", "WebSockets"}, {"transferFormats", ValueList{"Text", "Binary"}}};
    std::string id = NewId();
    Value body =
        ValueMap{{"negotiateVersion", 1}, {"connectionId", id}, {"connectionToken", id}, {"availableTransports", ValueList{transport}}};
    return Reply::WithJson(Json::Write(body));
}

void Hub::Open(const Request& request, std::shared_ptr<Socket> socket)
{
    auto connection = std::make_shared<Connection>(Connection{request.path, request.query["access_token"], socket});
    m_connections.push_back(connection);
    socket->onMessage = [this, connection, raw = socket.get()](const std::string& bytes) { Read(*connection, *raw, bytes); };
    socket->onClosed = [this, connection] { std::erase(m_connections, connection); };
}

void Hub::Call(const std::string& path, const std::string& name, const ValueList& arguments)
{
    std::string frame = HubFrames::Write({HubFrames::Invocation, ValueMap{}, nullptr, name, arguments, ValueList{}});
    for (const auto& connection : m_connections)
        if (auto socket = connection->socket.lock();
            socket && connection->greeted && connection->path.starts_with(path) && !IsOld(*connection))
            socket->Send(Socket::Kind::Binary, frame);
}

bool Hub::IsOpen(const std::string& path) const
{
    return std::ranges::any_of(
        m_connections, [&](const auto& each) { return !each->socket.expired() && each->path.starts_with(path) && !IsOld(*each); });
}

void Hub::Read(Connection& connection, Socket& socket, const std::string& bytes)
{
    connection.rest += bytes;
    try {
        if (!connection.greeted) {
            size_t end = connection.rest.find(kEndOfGreeting);
            if (end == connection.rest.npos) return;
            Value greeting = Json::Parse(connection.rest.substr(0, end));
            connection.rest.erase(0, end + 1);
            const Value* protocol = greeting.IsMap() ? greeting.Find("protocol") : nullptr;
            bool known = protocol && *protocol == Value("messagepack");
            std::string reply = known ? "{}" : R"({"error":"This server speaks messagepack."})";
            socket.Send(Socket::Kind::Text, reply + kEndOfGreeting);
            if (!known) return socket.Close(kNormalClosure, "");
            connection.greeted = true;
        }
        std::string_view rest = connection.rest;
        for (Value message; HubFrames::Take(rest, message);) Handle(connection, socket, message);
        connection.rest = std::string(rest);
    } catch (const std::exception& error) {
        socket.Send(Socket::Kind::Binary, HubFrames::Write({HubFrames::Close, error.what(), false}));
        socket.Close(kNormalClosure, "");
    }
}

// A call is [type, headers, id, method, arguments]. One without an id wants no answer.
void Hub::Handle(const Connection& connection, Socket& socket, const Value& message)
{
    int type = message[0].To<int>();
    if (type == HubFrames::Ping) return socket.Send(Socket::Kind::Binary, HubFrames::Write({HubFrames::Ping}));
    if (type != HubFrames::Invocation) return;
    Value id = message[2], answer;
    try {
        if (IsOld(connection)) throw std::runtime_error("The player has signed in on another phone.");
        Value result = m_method(message[3].Text(), message[4].List());
        answer = result.IsNull() ? ValueList{HubFrames::Completion, ValueMap{}, id, HubFrames::Void}
                                 : ValueList{HubFrames::Completion, ValueMap{}, id, HubFrames::Result, result};
    } catch (const std::exception& error) {
        answer = ValueList{HubFrames::Completion, ValueMap{}, id, HubFrames::Error, error.what()};
    }
    if (!id.IsNull()) socket.Send(Socket::Kind::Binary, HubFrames::Write(answer.List()));
}
