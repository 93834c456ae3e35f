#include "localserver/Hub.h"

#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "engine/core/MessagePack.h"

#include <stdexcept>

namespace {

enum MessageType { Invocation = 1, Completed = 3, Ping = 6, Close = 7 };
enum ResultKind { Error = 1, Void = 2, Result = 3 };
constexpr char kEndOfGreeting = '\x1E';
constexpr size_t kLongestMessage = 1 << 20;

// Each message goes behind its length, seven bits to a byte, the lowest first.
std::string Frame(const Value& message)
{
    std::string bytes = MessagePack::Write(message), frame;
    size_t size = bytes.size();
    do {
        frame += char((size & 127) | (size > 127 ? 128 : 0));
        size >>= 7;
    } while (size > 0);
    return frame + bytes;
}

// One whole message off the front; false when more bytes must come first.
bool TakeFrame(std::string_view& bytes, std::string_view& message)
{
    size_t size = 0;
    for (size_t i = 0; i < bytes.size(); ++i) {
        size |= size_t(bytes[i] & 127) << (7 * i);
        if (i > 3 || size > kLongestMessage) throw std::runtime_error("a message that is too long");
        if (bytes[i] & 128) continue;
        if (bytes.size() - i - 1 < size) return false;
        message = bytes.substr(i + 1, size);
        bytes.remove_prefix(i + 1 + size);
        return true;
    }
    return false;
}

} // namespace

Reply Hub::Negotiate()
{
    Value transport = ValueMap{{"transport", "WebSockets"}, {"transferFormats", ValueList{"Text", "Binary"}}};
    std::string id = NewId();
    Value body = ValueMap{{"negotiateVersion", 1}, {"connectionId", id}, {"connectionToken", id}, {"availableTransports", ValueList{transport}}};
    return {.body = Json::Write(body), .headers = {{{"Content-Type", "application/json"}}}};
}

void Hub::Open(const Request& request, std::shared_ptr<Socket> socket)
{
    auto connection = std::make_shared<Connection>(Connection{request.path, socket});
    m_connections.push_back(connection);
    socket->onMessage = [this, connection, raw = socket.get()](const std::string& bytes) { Read(*connection, *raw, bytes); };
    socket->onClosed = [this, connection] { std::erase(m_connections, connection); };
}

void Hub::Call(const std::string& path, const std::string& name, const ValueList& arguments)
{
    std::string frame = Frame(ValueList{Invocation, ValueMap{}, nullptr, name, arguments, ValueList{}});
    for (const auto& connection : m_connections)
        if (auto socket = connection->socket.lock(); socket && connection->greeted && connection->path.starts_with(path))
            socket->Send(Socket::Kind::Binary, frame);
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
            if (!known) return socket.Close(1000, "");
            connection.greeted = true;
        }
        std::string_view rest = connection.rest, message;
        while (TakeFrame(rest, message)) Handle(socket, MessagePack::Read(message));
        connection.rest = std::string(rest);
    } catch (const std::exception& error) {
        socket.Send(Socket::Kind::Binary, Frame(ValueList{Close, error.what(), false}));
        socket.Close(1000, "");
    }
}

void Hub::Handle(Socket& socket, const Value& message)
{
    int type = message[0].To<int>();
    if (type == Ping) return socket.Send(Socket::Kind::Binary, Frame(ValueList{Ping}));
    if (type != Invocation) return;
    Value id = message[2], answer;
    try {
        Value result = m_method(message[3].Text(), message[4].List());
        answer = result.IsNull() ? ValueList{Completed, ValueMap{}, id, Void} : ValueList{Completed, ValueMap{}, id, Result, result};
    } catch (const std::exception& error) {
        answer = ValueList{Completed, ValueMap{}, id, Error, error.what()};
    }
    if (!id.IsNull()) socket.Send(Socket::Kind::Binary, Frame(answer));
}
