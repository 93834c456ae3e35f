#include "localserver/LocalServer.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/system/Files.h"
#include "localserver/Answers.h"
#include "localserver/battle/BattleSocket.h"
#include "localserver/Hub.h"
#include "localserver/Lobby.h"
#include "localserver/PubSub.h"
#include "localserver/SampleContent.h"
#include "localserver/Signature.h"
#include "localserver/Transport.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <set>

namespace {

// The port that the settings files name, and that a server started by ./play listens on.
const std::string kSettingsPort = ":8790";

Reply Plain(int status, std::string body)
{
    return {.status = status, .body = std::move(body), .headers = {{{"Content-Type", "text/plain"}}}};
}

// By whole segments: "a/b" begins with "a", but "ab" does not.
bool Begins(const std::string& path, const std::string& start)
{
    return path.starts_with(start) && (start.empty() || path.size() == start.size() || path[start.size()] == '/');
}

// Of the form, the JSON body or the query.
Value FieldsOf(const Request& request)
{
    const Value body = request.form.empty() && !request.body.empty() ? Json::Parse(request.body) : Value();
    if (body.IsMap()) return body;
    const Value fields = ValueMap{};
    for (const auto& [name, value] : request.form.empty() ? request.query : request.form) fields.Set(name, value);
    return fields;
}

} // namespace

static constexpr size_t kRemembered = 32; // answers

// All that a running server keeps. Its thread and the test's share it under `mutex`.
class LocalServer::Core : public Transport::Handler {
public:
    Core(int port, const Value& keptPlayer) : player(keptPlayer ? keptPlayer : content.NewPlayer()), transport(*this, port) {}
    ~Core() override
    {
        transport.Stop();
        pubSub.DropPolls(); // they hold on to it
    }

    struct Trouble {
        std::string path;
        Fault fault;
        int times; // that it will still happen
    };

    void OnRequest(Request request, Transport::Answer answer) override
    {
        std::lock_guard lock(mutex);
        ++counts[request.path];
        last[request.path] = request;
        const std::function<void()> settle = CountAsUnderWay();
        const std::optional<Fault> fault = TakeFault(request.path);
        const Transport::Answer send = [=, this](Reply reply) { Send(std::move(reply), fault, answer, settle); };

        if (fault && fault->kind == Fault::NoReply) return settle();
        if (fault && fault->kind == Fault::Closed) return send({.ending = Reply::Ending::Closed});
        if (fault && fault->kind == Fault::Bytes) return send({.body = fault->bytes, .ending = Reply::Ending::Raw});
        if (fault && fault->kind == Fault::Status) return send(Plain(fault->number, "A test asked for this."));
        try {
            if (!PubSub::Knows(request)) return send(AnswerNow(request));
            const bool isHeld = pubSub.Ask(request, send);
            if (isHeld) settle(); // a test should not wait for a poll
        } catch (const std::exception& error) {
            complaints.push_back(request.path + ": " + error.what());
            send(Plain(500, error.what()));
        }
    }

    void OnSocket(const Request& request, std::shared_ptr<Socket> socket) override
    {
        std::lock_guard lock(mutex);
        sockets.push_back({request.path, socket});
        if (Begins(request.path, "battle")) battle.Open(request, socket);
        else hub.Open(request, socket);
        // The services' callbacks run under the lock, as requests do.
        if (auto read = std::move(socket->onMessage))
            socket->onMessage = [this, read](const std::string& bytes) {
                std::lock_guard lock(mutex);
                read(bytes);
            };
        if (auto close = std::move(socket->onClosed))
            socket->onClosed = [this, close] {
                std::lock_guard lock(mutex);
                close();
            };
    }

    std::recursive_mutex mutex;
    std::condition_variable_any quiet;
    int underWay = 0;
    std::vector<Trouble> troubles;
    std::map<std::string, std::string> overrides; // messages by path
    std::map<std::string, int> counts;
    std::map<std::string, Request> last;
    std::set<std::string> sessions;                     // the cookies that were given out
    std::deque<std::pair<std::string, Reply>> answered; // the last ones, by the id of their request
    std::vector<std::string> complaints;
    std::vector<std::pair<std::string, std::weak_ptr<Socket>>> sockets;

    SampleContent content;
    Value player;
    const std::string clientKey = Json::Parse(content.Settings("server_settings.json"))["client_key"].Text();
    PubSub pubSub{player};
    BattleServer::BattleSocket battle{content, player,
        [this](int milliseconds, std::function<void()> work) {
            transport.After(milliseconds, [this, work] {
                std::lock_guard lock(mutex);
                work();
            });
        },
        [this](const std::string& complaint) { complaints.push_back(complaint); }};
    Lobby lobby{player, [this](const std::string& name, const ValueList& arguments) {
                    transport.Post([this, name, arguments] {
                        std::lock_guard lock(mutex);
                        hub.Call("lobby", name, arguments);
                    });
                }};
    Hub hub{[this](const std::string& method, const ValueList& arguments) { return lobby.Call(method, arguments); }};
    Transport transport; // last: it calls all the others

private:
    std::optional<Fault> TakeFault(const std::string& path)
    {
        auto trouble = std::find_if(troubles.begin(), troubles.end(), [&](const Trouble& each) { return Begins(path, each.path); });
        if (trouble == troubles.end()) return std::nullopt;
        Fault fault = trouble->fault;
        if (--trouble->times == 0) troubles.erase(trouble);
        return fault;
    }

    // Settle waits for the request until the function that this answers is called for the first time.
    std::function<void()> CountAsUnderWay()
    {
        ++underWay;
        return [this, isCounted = std::make_shared<bool>(true)] {
            std::lock_guard lock(mutex);
            if (!std::exchange(*isCounted, false)) return;
            --underWay;
            quiet.notify_all();
        };
    }

    // With those faults that spoil a good reply on its way.
    void Send(Reply reply, const std::optional<Fault>& fault, const Transport::Answer& answer, const std::function<void()>& settle)
    {
        if (fault && fault->kind == Fault::Cut) {
            reply.ending = Reply::Ending::Cut;
            reply.cutAfter = fault->number < 0 ? reply.body.size() / 2 : size_t(fault->number);
        }
        const auto sendNow = [=] {
            answer(reply);
            settle();
        };
        if (fault && fault->kind == Fault::Delay) transport.After(fault->number, sendNow);
        else sendNow();
    }

    Reply AnswerNow(const Request& request)
    {
        if (!request.headers["Upgrade"].empty()) return {.status = 101};
        if (request.path.ends_with("/negotiate")) return Hub::Negotiate();

        if (Begins(request.path, "content") && (request.headers.Has("Cookie") || request.headers.Has("Authorization")))
            complaints.push_back(request.path + ": the content host is none of those that may see the login");
        if (const std::string cookie = request.headers["Cookie"]; cookie.starts_with("session=") && !sessions.contains(cookie))
            return Plain(401, "This session is unknown.");

        const auto replaced = overrides.find(request.path);
        const ::Answer* found = FindAnswer(request.method, request.path);
        if (!found && replaced == overrides.end()) {
            complaints.push_back(request.method + " " + request.path + ": there is no such request");
            return Plain(404, "There is no such request.");
        }
        if (request.method == "POST" && !Begins(request.path, "services")) {
            if (std::string wrong = CheckSignature(request, clientKey); !wrong.empty()) {
                complaints.push_back(request.path + ": " + wrong);
                return Plain(403, wrong);
            }
        }
        if (replaced != overrides.end()) return Reply::WithJson(R"({"success":true,"data":[)" + replaced->second + "]}");

        // A repeated id is a request whose answer was lost: it gets the same answer, and nothing is done or paid twice.
        const std::string id = request.headers["X-Request-Id"];
        const auto earlier = std::ranges::find(answered, id, &std::pair<std::string, Reply>::first);
        if (!id.empty() && earlier != answered.end()) return earlier->second;
        Call call(request, player, content);
        found->Run(call);
        call.Finish();
        for (const auto& [channel, message] : call.published) pubSub.Publish(channel, Json::Write(message));
        if (!id.empty()) answered.emplace_back(id, call.reply);
        if (answered.size() > kRemembered) answered.pop_front();
        if (const std::string cookie = call.reply.headers["Set-Cookie"]; !cookie.empty())
            sessions.insert(cookie.substr(0, cookie.find(';')));
        return std::move(call.reply);
    }
};

LocalServer::LocalServer(int port) : m_core(std::make_unique<Core>(port, nullptr))
{
    GoAhead(0);
    m_port = m_core->transport.Port();
    player = m_core->player; // both name the same map
}

LocalServer::~LocalServer() = default;

std::string LocalServer::Url(std::string_view path) const
{
    return "http://127.0.0.1:" + std::to_string(m_core->transport.Port()) + "/" + std::string(path);
}

std::string LocalServer::Settings(const std::string& file) const
{
    return ReplaceAll(m_core->content.Settings(file), kSettingsPort, ":" + std::to_string(m_core->transport.Port()));
}

void LocalServer::WriteSettings(const std::string& folder) const
{
    for (const char* file : {"server_settings.json", "global_settings.json", "asset_bundle_settings.json"})
        Files::Write(folder + "/" + file, Settings(file));
}

void LocalServer::Fail(std::string_view path, Fault fault, int times)
{
    std::lock_guard lock(m_core->mutex);
    m_core->troubles.push_back({TidyPath(path), std::move(fault), times});
}

void LocalServer::ShutDown() { m_core = nullptr; }

void LocalServer::Restart()
{
    ShutDown();
    m_core = std::make_unique<Core>(m_port, player);
}

void LocalServer::Heal()
{
    std::lock_guard lock(m_core->mutex);
    m_core->troubles.clear();
}

void LocalServer::Answer(std::string_view path, std::string messages)
{
    std::lock_guard lock(m_core->mutex);
    m_core->overrides[TidyPath(path)] = std::move(messages);
}

void LocalServer::Serve(std::string_view path, std::string bytes)
{
    std::lock_guard lock(m_core->mutex);
    m_core->content.Put(TidyPath(path).substr(std::string_view("content/").size()), std::move(bytes));
}

void LocalServer::GoAhead(int hours) { SetHoursAhead(hours); }

void LocalServer::NextBattle(const std::string& setup)
{
    std::lock_guard lock(m_core->mutex);
    m_core->battle.SetUpNext(setup);
    ValueList moves;
    for (const std::string& move : BattleServer::BattleSetup::Read(setup).moves) moves.push_back(move);
    player.Set("next_moves", moves);
}

void LocalServer::OnBattleEnd(std::function<void(const std::string&)> hear)
{
    std::lock_guard lock(m_core->mutex);
    m_core->battle.onEnd = std::move(hear);
}

void LocalServer::Push(const Value& message) { Publish("user_" + player["id"].Text(), Json::Write(message)); }

void LocalServer::Publish(const std::string& channel, const std::string& text)
{
    m_core->transport.Post([core = m_core.get(), channel, text] {
        std::lock_guard lock(core->mutex);
        core->pubSub.Publish(channel, text);
    });
}

void LocalServer::CallHub(const std::string& path, const std::string& method, const ValueList& arguments)
{
    m_core->transport.Post([core = m_core.get(), path = TidyPath(path), method, arguments] {
        std::lock_guard lock(core->mutex);
        core->hub.Call(path, method, arguments);
    });
}

void LocalServer::WithSockets(std::string_view path, std::function<void(Socket&)> action)
{
    m_core->transport.Post([core = m_core.get(), path = TidyPath(path), action] {
        std::lock_guard lock(core->mutex);
        std::erase_if(core->sockets, [](const auto& socket) { return socket.second.expired(); });
        for (auto& [opened, socket] : std::vector(core->sockets))
            if (auto open = socket.lock(); open && Begins(opened, path)) action(*open);
    });
}

void LocalServer::DropSockets(std::string_view path)
{
    WithSockets(path, [](Socket& socket) { socket.Drop(); });
}

void LocalServer::CloseSockets(std::string_view path, int code, const std::string& reason)
{
    WithSockets(path, [code, reason](Socket& socket) { socket.Close(code, reason); });
}

void LocalServer::SendRaw(std::string_view path, const std::string& bytes)
{
    WithSockets(path, [bytes](Socket& socket) { socket.SendRaw(bytes); });
}

bool LocalServer::Settle(double seconds) const
{
    std::unique_lock lock(m_core->mutex);
    return m_core->quiet.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return m_core->underWay == 0; });
}

std::string LocalServer::PlayerAsJson() const
{
    std::lock_guard lock(m_core->mutex);
    return Json::Write(player, Json::Layout::Indented);
}

int LocalServer::CountRequests(std::string_view path) const
{
    std::lock_guard lock(m_core->mutex);
    auto found = m_core->counts.find(TidyPath(path));
    return found == m_core->counts.end() ? 0 : found->second;
}

std::vector<std::string> LocalServer::RequestedPaths() const
{
    std::lock_guard lock(m_core->mutex);
    std::vector<std::string> paths;
    for (const auto& [path, count] : m_core->counts) paths.push_back(path);
    return paths;
}

Value LocalServer::LastRequest(std::string_view path) const
{
    std::lock_guard lock(m_core->mutex);
    auto found = m_core->last.find(TidyPath(path));
    return found == m_core->last.end() ? Value() : FieldsOf(found->second);
}

Request LocalServer::LastRequestAsSent(std::string_view path) const
{
    std::lock_guard lock(m_core->mutex);
    auto found = m_core->last.find(TidyPath(path));
    return found == m_core->last.end() ? Request() : found->second;
}

std::string LocalServer::LastHeader(std::string_view path, std::string_view name) const { return LastRequestAsSent(path).headers[name]; }

std::vector<std::string> LocalServer::Complaints() const
{
    std::lock_guard lock(m_core->mutex);
    return m_core->complaints;
}
