#pragma once
#include "engine/core/Value.h"
#include "localserver/Transport.h"

#include <span>
#include <string>
#include <string_view>
#include <variant>

class Content;

// One request to the game server, while it is being answered. Every reply is a list of messages: type, error code, payload.
class Call {
public:
    Call(const Request& request, Value player, const Content& content) : request(request), player(std::move(player)), content(content) {}

    // A field of the form, the JSON body or the query; "" and 0 when missing.
    std::string Text(std::string_view name) const;
    int64_t Int(std::string_view name) const;
    Value Json(std::string_view name) const;   // of a field that carries JSON text

    template <class... Payload> void Send(int type, Payload&&... payload) { messages.push_back(ValueList{type, 0, Value(std::forward<Payload>(payload))...}); }
    void Refuse(int type, int code) { messages.push_back(ValueList{type, code}); }

    // Changes what the player owns and tells the new balances with the reply. False, and no change, when there is too little.
    bool Pay(const std::string& currency, int64_t amount) { return Give(currency, -amount); }
    bool Give(const std::string& item, int64_t amount);
    // News of any other number: "None" for experience, "Vip", "Skins" and the like.
    void Tell(const std::string& category, const std::string& item, int64_t balance, int64_t change);

    // In place of messages.
    void SendBody(const Value& body);
    void SendBinary(const Value& body);        // as FlexBuffers, which two requests expect
    void Finish();                             // called once, after the answer

    const Request& request;
    Value player;
    const Content& content;
    Reply reply;
    ValueList messages;

private:
    ValueMap m_balances;
};

// Method and path ("*" at the end stands for any rest), then either the messages as JSON, or behind "!" the whole body, or the function that answers.
struct Answer {
    const char* request;
    std::variant<const char*, void (*)(Call&)> reply;
};

using Answers = std::span<const Answer>;
// Every feature adds its list here.
std::span<const Answers> AllAnswers();

// Whether the game may send this, although nothing answers it.
bool IsKnownRequest(std::string_view path);

int64_t NowSeconds();
int64_t NowMilliseconds();
std::string NewId();
