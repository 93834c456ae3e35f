/*
 * Sends requests to the server along two roads and brings every outcome back as one callback with
 * a body and a status. The JSON methods go through the shared network manager, and PassOn turns
 * the reply they get into that callback. PostToString uses the older web client with this object's
 * cookies and hands out plain text. GetCookie reads from that same container.
 */
#include "net/TFServer.h"

#include "engine/core/Json.h"
#include "engine/system/Files.h"
#include "net/legacy/CookieContainer.h"
#include "net/legacy/TFWebClient.h"
#include "net/LostAnswers.h"
#include "net/SpindleNetworkManager.h"

using Method = SpindleNetworkManager::Method;

// The status is passed on as it came, whatever the body holds: a reply of [1, 2] with status 200
// reaches the callback as null and 200.
static void PassOn(const SpindleNetworkManager::Reply& reply, const TFServer::JsonResponseHandler& callback)
{
    reply.Then([callback](const Ptr<SpindleResponseData>& answer) {
        const Value body = Json::Parse(answer->Data);
        callback(body.IsMap() ? body : Value(), answer->StatusCode);
    });
    reply.Catch([callback](const std::exception& error) {
        callback(Value(), 0);
        // The caller hears of the failure before the event is raised. Errors of another type, and
        // requests that never left, raise no event.
        if (const auto* lost = dynamic_cast<const NoReply*>(&error); lost && lost->wasSent) ICMultiplayerEvent::onAnswerLost();
    });
}

void TFServer::PostToJSON(const std::string& url, const Value& postDict, JsonResponseHandler callback, Headers extraHeaders)
{
    PassOn(SpindleNetworkManager::Instance()->SendRequest(url, Method::Post, postDict, std::move(extraHeaders)), callback);
}

void TFServer::GetToJSON(const std::string& url, JsonResponseHandler callback, Headers extraHeaders)
{
    PassOn(SpindleNetworkManager::Instance()->SendRequest(url, Method::Get, ValueMap(), std::move(extraHeaders)), callback);
}

// ---- Through the older web client

// A server's error page tells developers more than its status.
static void LogResponse(const std::string& body)
{
    static int errorCount = 0;
    // The count starts again with the program, so the first page of a new run is error1.html once
    // more.
    if (!body.empty()) Files::Write(Files::PersistentFolder() + "/error" + std::to_string(++errorCount) + ".html", body);
}

void TFServer::PostToString(const std::string& url, const Value& postDict, JsonStringHandler callback, const Headers& extraHeaders) const
{
    // Here the callback runs before this method returns.
    if (shortCircuitRequests) return callback(NETWORK_ERROR_JSON, 503);

    Headers headers = TFWebClient::VersionHeaders();
    headers.emplace_back("Content-Type", "application/x-www-form-urlencoded");
    headers.emplace_back("Client-Debug", "0");
    // Extra headers are appended, not merged: a name that is already in the list then stands there
    // twice.
    headers.insert(headers.end(), extraHeaders.begin(), extraHeaders.end());
    TFWebClient(cookies).Send("POST", url, headers, EncodeForm(SpindleNetworkManager::FormOf(postDict)), [callback](WebRequest& request) {
        if (request.IsNetworkError()) return callback(NETWORK_ERROR_JSON, 503);
        // Whatever HasFailed lets pass is reported as 200. A failed request keeps its own status,
        // but its body goes to the log and the caller gets the fixed error text.
        if (!TFWebClient::HasFailed(request)) return callback(request.Data(), 200);
        LogResponse(request.Data());
        callback(NETWORK_ERROR_JSON, request.Status());
    });
}

std::optional<std::string> TFServer::GetCookie(const std::string& uri, const std::string& key) const
{
    return cookies ? cookies->Find(uri, key) : std::nullopt;
}
