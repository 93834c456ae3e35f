#pragma once
#include "engine/core/List.h"
#include "net/TFServerOpPostJson.h"

#include <string_view>

// What all requests to the game server's features are made with. One is a single statement:
//
//     UnsentRequest Multiplayer::ClaimPostcard(int64_t id, MessageCallback callback)
//     {
//         return Post("postcards/claim/", {{"postcard_id", id}}, std::move(callback), {.answer = ICMPMessageType::POSTCARD_CLAIMED});
//     }
enum class ICMPMessageType;

namespace Multiplayer {

struct PayloadField {
    std::string_view key;
    Value value;
    bool isSent = true;
};
using PayloadFields = std::vector<PayloadField>;

struct RequestOptions {
    bool feudServer = false;  // the feud and the posters have a server of their own
    bool jsonBody = false;    // in place of a form
    bool flexBuffers = false; // the reply
    bool isMereNote = false;  // losing it ends nobody's wait
    bool isPurchase = false;  // paid once: when its answer is lost, the player asks for it again, under the same id
    TFServerOpPostJson::TimeoutOverride onTimeout = nullptr;
    PayloadFields unsignedFields = {}; // go behind the signature, which does not cover them
    ICMPMessageType answer = {};       // the message that the reply brings, for those who wait for it
};

// Signed and ready; the caller executes it.
UnsentRequest Post(std::string_view path, const PayloadFields& fields, MessageCallback callback, const RequestOptions& options = {});
// With a handler of its own for the reply.
UnsentRequest PostTo(
    std::string_view path, const PayloadFields& fields, TFServer::JsonResponseHandler handler, const RequestOptions& options = {});
// Hands the reply's messages to the hub, and the callback with them.
TFServer::JsonResponseHandler GetMessageHandler(MessageCallback callback);

// Sends it, and keeps the player waiting behind the ring until its answer has come and the callback agrees.
// In a battle the ring locks nothing, so a purchase whose answer is still awaited is not sent again by a second press.
void ExecuteWithBlocking(const Ptr<TFServerOp>& op, Function<bool, ICMPMessageType> unblockUiCallback = nullptr);
// The same with another message than the request's own answer.
void ExecuteWithBlocking(ICMPMessageType messType, const Ptr<TFServerOp>& op, Function<bool, ICMPMessageType> unblockUiCallback = nullptr);

// Lists and maps go into a form as JSON.
std::string JsonText(const Value& value);
template <class T>
Value JsonList(const List<T>& items)
{
    ValueList list;
    for (const T& item : items) list.push_back(item);
    return list;
}
template <class T>
std::string JsonText(const List<T>& items)
{
    return JsonText(JsonList(items));
}
// The text "1" or "0".
inline const char* Digit(bool value) { return value ? "1" : "0"; }

// What the player can do when a request that matters got no answer. `wasSent`: the server may have acted on it.
void OnTimeoutErrorOverride_PvE(const Ptr<TFServerOp>& operation, bool wasSent);
void OnTimeoutErrorOverride_PvP(const Ptr<TFServerOp>& operation, bool wasSent);
// The popups that those choose from.
void OnTimeoutErrorOverride_ReloadGame(const Ptr<TFServerOp>& operation, bool sendAnalytics);
void OnTimeoutErrorOverride_ConnectionErrorWithReloadGame(const Ptr<TFServerOp>& operation, bool sendAnalytics);
void OnTimeoutErrorOverride_ConnectionErrorWithRetry(const Ptr<TFServerOp>& operation, bool sendAnalytics);

} // namespace Multiplayer
