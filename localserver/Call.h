#pragma once
#include "engine/core/Value.h"
#include "localserver/Transport.h"
#include "net/ICMPMessageType.h"
#include "net/LarkspurErrorCode.h"

#include <string>
#include <string_view>
#include <vector>

class SampleContent;

using Message = ICMPMessageType;
using Refusal = LarkspurErrorCode;

// So many of one item, as tables write prices and rewards: "SoftCurrency:200". Without a number it is one.
struct Portion {
    Portion(std::string item, int64_t amount) : item(std::move(item)), amount(amount) {}
    explicit Portion(const std::string& text);

    std::string item;
    int64_t amount = 1;
};

// For the maps of numbers in the player's state, where a missing key counts as 0.
int64_t AmountIn(const Value& amounts, std::string_view key);
int64_t AddTo(const Value& amounts, std::string_view key, int64_t change); // answers the new amount
// A map in the player's state, such as his "battle", or in one of those. Null when he has none.
Value MapIn(const Value& state, std::string_view key);

// One request to the game server, while it is being answered. Every reply is a list of messages: type, error code, payload.
class Call {
public:
    Call(const Request& request, Value player, const SampleContent& content) : request(request), player(std::move(player)), content(content)
    {
    }

    // ---- A field of the form, the JSON body or the query; "" and 0 when missing

    std::string Text(std::string_view name) const;
    int64_t Int(std::string_view name) const;
    Value Json(std::string_view name) const; // of a field that carries JSON text

    int64_t Setting(const std::string& name) const; // a number of "MiscParams", which the game shows

    // ---- What the player owns. The reply tells the new balances.

    int64_t BalanceOf(const std::string& item) const;
    void Give(const std::string& item, int64_t amount);
    // False, and no change, when there is too little of anything.
    [[nodiscard]] bool Pay(const std::string& item, int64_t amount) { return Pay({Portion(item, amount)}); }
    [[nodiscard]] bool Pay(const List<Portion>& price);
    // News of any other number: "None" for experience, "Vip", "Skins" and the like.
    void Tell(const std::string& category, const std::string& item, int64_t balance, int64_t change);
    int64_t ChangeOf(std::string_view items) const; // of all numbers told here whose names begin so

    // ---- The reply

    template <class... Payload>
    void Send(Message type, Payload&&... payload)
    {
        messages.push_back(ValueList{type, 0, Value(std::forward<Payload>(payload))...});
    }
    template <class... Payload>
    void Refuse(Message type, Refusal reason, Payload&&... payload)
    {
        messages.push_back(ValueList{type, reason, Value(std::forward<Payload>(payload))...});
    }
    ValueList MessagesWithBalances();  // as the reply will carry them
    const Value& Reason();             // of all that changes, for the game's reports
    void Repeat(const Value& earlier); // a reply that the game has not got, with what the player owns by now
    // For all who follow a channel, once this request is answered. What was said at an earlier moment only stands in its history.
    void Publish(std::string channel, const Value& message, int64_t earlier = 0)
    {
        published.push_back({std::move(channel), message, earlier});
    }
    // Over a live connection of the game: "feud". After the answer, too.
    void CallHub(std::string hub, std::string method, ValueList arguments)
    {
        calls.push_back({std::move(hub), std::move(method), std::move(arguments)});
    }
    // In place of messages.
    void SendBody(const Value& body);
    void SendBinary(const Value& body); // as FlexBuffers, which two requests expect
    void Finish();                      // called once, after the answer

    const Request& request;
    Value player;
    const SampleContent& content;
    Reply reply;
    ValueList messages;
    struct Published {
        std::string channel;
        Value message;
        int64_t earlier; // seconds since 1970; 0: now
    };
    std::vector<Published> published;
    struct HubCall {
        std::string hub, method;
        ValueList arguments;
    };
    std::vector<HubCall> calls;
    std::string phone;  // the one that signs in, as its hub connections will call it: from now on he plays there alone
    ValueList reported; // events of the game's analytics: {"name", "time", "fields"}

private:
    ValueMap m_balances; // category, then item: [balance, change]
    Value m_reason;
};
