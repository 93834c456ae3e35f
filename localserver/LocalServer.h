#pragma once
#include "engine/core/Value.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Call;
class Socket;
struct Request;

// What may happen to a request instead of a good answer.
class Fault {
public:
    enum Kind { NoReply, Closed, Cut, Status, Delay, Bytes };

    Fault(Kind kind) : kind(kind) {} // NoReply, Closed or Cut (the reply ends half way)
    static Fault WithStatus(int status) { return {Status, status, ""}; }
    static Fault After(int milliseconds) { return {Delay, milliseconds, ""}; } // a good answer, but late
    static Fault CutAfter(int bytes) { return {Cut, bytes, ""}; }
    static Fault Raw(std::string bytes) { return {Bytes, 0, std::move(bytes)}; } // in place of status line, headers and body

    Kind kind;
    int number = -1;
    std::string bytes;

private:
    Fault(Kind kind, int number, std::string bytes) : kind(kind), number(number), bytes(std::move(bytes)) {}
};

// The game's servers in one: account and game server, content host, battle and hub sockets, publish/subscribe.
// They listen on one loopback port, on a thread of their own; each object starts with a fresh sample player.
//
//     LocalServer server;
//     server.Fail("postcards/claim/", Fault::NoReply);
//     ...
//     server.Settle();
//     EXPECT_EQ(server.Player()["postcards"].size(), 0);
class LocalServer {
public:
    // Port 0 takes a free one. With a key only those can play here who can read the settings, in whose addresses it stands.
    explicit LocalServer(int port = 0, std::string key = "");
    ~LocalServer();

    int Port() const { return m_port; }
    std::string Url(std::string_view path = "") const; // without the key
    // A settings file of the game, "server_settings.json" for example, with all its addresses leading here.
    std::string Settings(const std::string& file) const;
    void WriteSettings(const std::string& folder) const; // all of them

    // The next requests whose path begins like this end badly. Two is what one tap costs: the game silently repeats a lost request.
    void Fail(std::string_view path, Fault fault, int times = 2);
    void Heal();
    // Nobody listens, and nothing else here may be used, until the restart. That keeps port and player, but forgets the sessions.
    void ShutDown();
    void Restart();
    // From now on this path gets these messages: R"([25005, 0, {"autoclear_ticket": 1}])", or several of them behind each other.
    // What begins with "!" is the whole body.
    void Answer(std::string_view path, std::string messages);
    // From now on the content host has this file, in place of or beside the sample content: "content/1/Android/lk_common".
    void Serve(std::string_view path, std::string bytes);

    // From now on its clock is ahead of the machine's, and the game follows it: to see what comes later in the week. A new server is not.
    void GoAhead(int hours);

    // How the next battle begins, as BattleSetup.h tells it: R"({"seed": 7, "marker": 21})". Throws for what is no JSON object.
    void NextBattle(const std::string& setup);
    // Hears, for each battle that has ended, what NextBattle needs to play it again.
    void OnBattleEnd(std::function<void(const std::string&)> hear);

    // What the game has reported to its makers: the fields of the last thousand events, or of those with this name, the oldest first.
    std::vector<Value> Reports(std::string_view name = "") const;
    void OnReport(std::function<void(const Value& event)> hear); // its "name", "time" and "fields"

    // News that no request asked for: a message to the player, or any text to a publish/subscribe channel.
    void Push(const Value& message);
    void Publish(const std::string& channel, const std::string& text);
    // Somebody does something to the player now, as others do by themselves: server.Let(PutOut).
    void Let(void (*happen)(Call& call));
    void CallHub(const std::string& path, const std::string& method, const ValueList& arguments);
    // For open sockets whose path begins like this: ends them without a word, or with one, or sends what no server should.
    void DropSockets(std::string_view path = "");
    void CloseSockets(std::string_view path, int code, const std::string& reason);
    void SendRaw(std::string_view path, const std::string& bytes);

    // Waits until all that arrived is answered; held polls and requests that a fault delays or swallowed don't count. False after the time
    // is over, which even a busy machine does not take.
    bool Settle(double seconds = 300) const;
    int CountRequests(std::string_view path) const;
    std::vector<std::string> RequestedPaths() const; // each once, in alphabetical order
    // The fields of the last request to this path, null if there was none.
    Value LastRequest(std::string_view path) const;
    std::string LastHeader(std::string_view path, std::string_view name) const;
    Request LastRequestAsSent(std::string_view path) const; // with method, headers and body
    // What the game should not have sent: wrong signatures, unknown paths, credentials to the content host.
    std::vector<std::string> Complaints() const;

    // The player's state as the server keeps it, also while requests are under way: a copy, which stays as it is.
    Value Player() const;
    // The server does nothing else meanwhile.
    void Change(const std::function<void(Value& player)>& change);
    void Change(const ValueMap& fields); // these get new values, the others stay

private:
    void WithSockets(std::string_view path, std::function<void(Socket&)> action);

    class Core;
    std::unique_ptr<Core> m_core; // none while it is shut down
    int m_port;
    const std::string m_key;
    Value m_player; // the same map as the core's, which it outlives
};
