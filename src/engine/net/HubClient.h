#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Promise.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"

#include <string>
#include <string_view>
#include <utility>

class WebSocket;

struct HubError : std::runtime_error {
    using runtime_error::runtime_error;
};

// A connection over which server and game call each other's methods by name, in the order of the wire. It does not
// reconnect by itself; connecting the same client again is fine.
//
//     m_hub = New<HubClient>(address);
//     m_hub->On("RoomCreated", Bind(this, &Lobby::OnRoomCreated));   // void OnRoomCreated(Value room)
//     co_await m_hub->Connect();
//     Value result = co_await m_hub->Invoke("JoinRoom", {roomId, slot});
class HubClient : public Shared {
public:
    enum class State { Closed, Connecting, Connected };

    explicit HubClient(std::string url);
    ~HubClient();

    Task<> Connect(); // fails with a HubError; `onError` then stays silent
    Promise<> Close();
    State GetState() const { return m_state; }
    bool IsConnected() const { return m_state == State::Connected; }
    const std::string& Url() const { return m_url; }

    Event<> onConnected, onClosed;
    Event<const std::string&> onError; // the connection is lost; `onClosed` does not follow
    Event<const std::string&> onReconnecting;
    Event<> onReconnected;

    // The server's calls. A method has one handler; missing arguments and those of another kind are reported, and the call is lost.
    template <class C, class D, class... A>
    void On(std::string_view method, const Bound<C, void (D::*)(A...)>& handler)
    {
        Callback<A...> call = handler;
        m_handlers.Set(method, [call](const ValueList& arguments) {
            [&]<size_t... i>(std::index_sequence<i...>) { call(Read<std::remove_cvref_t<A>>(arguments.at(i))...); }(
                std::index_sequence_for<A...>());
        });
    }
    void Off(std::string_view method) { m_handlers.Remove(method); }

    // Fails with the server's error, or when the connection ends first.
    Promise<Value> Invoke(std::string_view method, ValueList arguments);

private:
    template <class T>
    static T Read(const Value& value)
    {
        if constexpr (std::is_same_v<T, Value>) return value;
        else return value.To<T>();
    }
    Ptr<WebSocket> OpenSocket(const std::string& url, const std::string& token, double deadline);
    void Receive(const std::string& bytes);
    void Greet();
    void Handle(const Value& message);
    void End(const std::string& error); // empty: closed in peace

    std::string m_url;
    State m_state = State::Closed;
    Ptr<WebSocket> m_socket;
    std::string m_rest; // of a message that has not arrived whole
    bool m_greeted = false;
    Promise<> m_opened, m_closed;
    Map<std::string, Callback<const ValueList&>> m_handlers;
    Map<std::string, Promise<Value>> m_calls; // open ones by their id
    int m_lastCall = 0, m_attempt = 0;
};
