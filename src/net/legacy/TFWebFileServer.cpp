#include "net/legacy/TFWebFileServer.h"

#include "core/TFUtils.h"
#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Gzip.h"
#include "engine/core/Text.h"
#include "net/legacy/TFWebClient.h"
#include "net/SQSettings.h"
#include "net/XorCrypto.h"

using Coding = TFWebFileServer::Coding;

Value TFWebFileResponse::GetAsJSONDict() const { return Json::Parse(Data); }

List<std::string> TFWebFileResponse::HeaderValues(std::string_view name) const
{
    List<std::string> values;
    for (const auto& [header, value] : headers)
        if (EqualIgnoringCase(header, name)) values.Add(value);
    return values;
}

// A file comes as it is, packed, packed as Base64, or as the form that has saved it. What fits none of these stays as it came.
static std::string Decode(std::string bytes, Coding coding)
{
    if (coding == Coding::Raw) return bytes;
    try {
        if (coding == Coding::Masked) bytes = XorCrypto(SQSettings::FILE_DECRYPT_KEY()).Decrypt(bytes);
        if (bytes.starts_with("H4s") || bytes.starts_with("user")) {
            constexpr std::string_view kField = "&data=";
            const size_t field = bytes.find(kField);
            bytes = FromBase64(field == bytes.npos ? bytes : bytes.substr(field + kField.size()));
        }
        return UnpackGzip(bytes);
    } catch (const ValueError&) {
        return bytes;
    }
}

// "Tue, 15 Nov 1994 08:12:31 GMT"
static void SetClockBy(const WebRequest& request)
{
    DateTime now;
    if (DateTime::TryParseExact(request.Header("Date").value_or(""), "ddd, dd MMM yyyy HH:mm:ss 'GMT'", now))
        TFUtils::UpdateServerTime(now.ToUtc());
}

static Callback<WebRequest&> Answer(Coding coding, TFWebFileServer::FileCallbackHandler callback)
{
    return [coding, callback](WebRequest& request) {
        if (request.IsNetworkError()) return callback({.StatusCode = 503, .URI = request.Url(), .NetworkDown = true});
        if (TFWebClient::HasFailed(request)) return callback({request.Status(), request.Data(), request.Url(), request.Headers()});
        SetClockBy(request);
        callback({request.Status(), Decode(request.Data(), coding), request.Url(), request.Headers()});
    };
}

void TFWebFileServer::GetFile(const std::string& uri, const Headers& headers, Coding coding, FileCallbackHandler callback)
{
    TFWebClient(cookies).Send("GET", uri, headers, "", Answer(coding, std::move(callback)));
}

// What leaderboards show of a game stands before the game itself.
void TFWebFileServer::SaveFile(const std::string& uri, const std::string& contents, const Headers& headers, FileCallbackHandler callback)
{
    const Value game = Json::Parse(contents);
    WebRequest::Fields form;
    if (game.Contains("PlayerName")) form.emplace_back("username", game["PlayerName"].To<std::string>());
    if (game.Contains("GP")) form.emplace_back("score", std::to_string(TFUtils::LoadInt(game, "GP")));
    if (game.Contains("Guild")) form.emplace_back("guild", game["Guild"].To<std::string>());
    form.emplace_back("data", ""); // its Base64 follows unescaped
    TFWebClient(cookies).Send(
        "PUT", uri, headers, EncodeForm(form) + ToBase64(PackGzip(contents)), Answer(Coding::Raw, std::move(callback)));
}

void TFWebFileServer::DeleteFile(const std::string& uri, const Headers& headers, FileCallbackHandler callback)
{
    TFWebClient(cookies).Send("DELETE", uri, headers, "", Answer(Coding::Raw, std::move(callback)));
}
