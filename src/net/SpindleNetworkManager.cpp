#include "net/SpindleNetworkManager.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSceneManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/session/BattleMessages.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Format.h"
#include "engine/core/Hash.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/net/HttpStatus.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "factions/feud/FactionFeudManager.h"
#include "net/ICMultiplayer.h"
#include "net/NetworkReports.h"
#include "net/SQSettings.h"
#include "ui/popups/SimplePopupController.h"

DESCRIBE(SpindleNetworkManager) {}

static constexpr size_t kHistory = 10;       // addresses
static constexpr float kPollInterval = 0.5f; // s, of the device's connection

// ---- Replies

std::string SpindleResponseData::GetFirstHeaderValue(std::string_view name) const
{
    for (const auto& [header, value] : Headers)
        if (EqualIgnoringCase(header, name)) return value.substr(0, value.find(','));
    return {};
}

std::string SpindleResponseData::HeaderToString() const
{
    std::string text;
    for (const auto& [name, value] : Headers) text += ToLower(name) + ":" + value + "--";
    return text;
}

std::string SpindleResponseData::DataSize() const { return Format("{0:0.000}", double(Data.size()) / (1 << 20)); }

// ---- Signatures

static std::string ToForm(const Value& value)
{
    if (value.IsNull()) return {};
    if (value.GetKind() == Value::Kind::Bool) return value.Bool() ? "True" : "False";
    if (value.IsList()) return "List"; // its contents are not signed, only that there are some
    if (value.IsMap()) return "Map";
    return value.To<std::string>();
}

WebRequest::Fields SpindleNetworkManager::FormOf(const Value& payload)
{
    WebRequest::Fields form;
    for (const auto& [key, value] : payload.Map()) form.emplace_back(key, ToForm(value));
    return form;
}

// The server signs ASCII: it sees a "?" for each UTF-16 unit beyond.
static std::string ToAscii(std::string_view text)
{
    std::string ascii;
    ascii.reserve(text.size());
    for (const unsigned char byte : text) {
        if (byte < 0x80) ascii += char(byte);
        else if (byte >= 0xC0) ascii += byte >= 0xF0 ? "??" : "?";
    }
    return ascii;
}

const std::string& SpindleNetworkManager::ClientKey()
{
    if (m_clientKey.empty()) m_clientKey = FromBase64(SQSettings::CLIENT_KEY());
    if (m_clientKey.empty()) throw ArgumentError("server_settings.json has no \"client_key\" to sign requests with");
    return m_clientKey;
}

std::string SpindleNetworkManager::SignDictionary(const Value& payload, const std::string& nonce, const std::string& key)
{
    payload.Set("unique_nonce", Random::Guid());
    payload.Set("ts", TFUtils::ServerTimeUtc().ToUnix());
    std::vector<std::pair<std::string_view, const Value*>> fields;
    const ValueMap& map = payload.Map();
    for (size_t i = 0; i < map.size(); i++) fields.emplace_back(map.KeyAt(i), &map.ValueAt(i));
    std::ranges::sort(fields, [](const auto& a, const auto& b) { return CompareLinguistic(a.first, b.first) < 0; });

    std::string text;
    for (const auto& [name, value] : fields) {
        text += name;
        text += ToForm(*value);
    }
    std::string signature = ToBase64(HmacSha256(key, ToAscii(text + nonce)));
    std::ranges::replace(signature, '+', '-');
    std::ranges::replace(signature, '/', '_');
    return signature;
}

// Each attempt is signed anew. Where the payload has a signature already, what follows it is not covered.
Value SpindleNetworkManager::Sign(const Value& payload)
{
    const Value copy = ValueMap();
    for (const auto& [key, value] : payload.Map()) copy.Set(key, key == "signature" ? Value(SignDictionary(copy)) : value);
    if (!copy.Contains("signature")) copy.Set("signature", SignDictionary(copy));
    return copy;
}

// ---- Requests

WebRequest::Fields SpindleNetworkManager::OpenHeaders(Method method, const WebRequest::Fields& extra, const char* contentType)
{
    WebRequest::Fields headers{{"User-Agent", kUserAgent}, {"Client-Debug", "0"}};
    headers.insert(headers.end(), extra.begin(), extra.end());
    if (method == Method::Get) {
        if (!m_tag) m_tag = SpindleLoadingUtils::ReadETag();
        if (m_tag) headers.emplace_back("IfNoneMatch", *m_tag);
    }
    headers.emplace_back("X-LR-Client-Version", SpindleLoadingUtils::clientNativeVersion());
    headers.emplace_back("X-LR-Client-Build-CL", SpindleLoadingUtils::clientBuildVersion());
    if (method == Method::Post) headers.emplace_back("Content-Type", contentType);
    return headers;
}

// Cookie and lobby token let others act for the player: they are for the game's own servers, while content hosts get requests, too.
void SpindleNetworkManager::AddLogin(WebRequest& request, const std::string& url) const
{
    const std::string host = HostOfUrl(url);
    if (host.empty() || (host != SQSettings::SERVER_DOMAIN_NAME() && host != HostOfUrl(SQSettings::FF_SERVER_URL()))) return;
    if (!m_cookies.empty()) request.SetHeader("Cookie", m_cookies);
    const std::string token = PlayerInfoScript::HasInstance() ? PlayerInfoScript::Instance()->lobbyAccessToken : "";
    if (!token.empty()) request.SetHeader("Authorization", "Bearer " + token);
}

// Returns the headers as one text for reports, without the login.
static std::string SetHeaders(WebRequest& request, const WebRequest::Fields& headers)
{
    std::string log;
    for (const auto& [name, value] : headers) {
        request.SetHeader(name, value);
        if (name != "Cookie" && name != "Authorization") log += name + " : " + value + " ; ";
    }
    return log;
}

void SpindleNetworkManager::Track(
    const WebRequest& request, const std::string& address, double started, bool isRetry, const std::string& headerLog)
{
    const double seconds = std::round((Clock::Real() - started) * 100) / 100;
    const int status = request.Status();
    const auto asksFor = [&](const char* what) { return address.find(what) != address.npos; };
    const bool isExpected = status == 200 || status == 400 || asksFor("get_tourney_data_all") || asksFor("get_blueprints_zip_url") ||
                            asksFor("get_player_syndicate");
    if (!isExpected)
        LKAnalyticsManager::TrackPlayerResponseErrorEvent(
            address, seconds, request.IsHttpError(), request.IsNetworkError(), status, isRetry, headerLog);
    LKAnalyticsManager::TrackPlayerResponseEvent(
        address, seconds, request.IsHttpError(), request.IsNetworkError(), status, isRetry, headerLog);
}

// Without the feud's state its screens stay empty.
static bool IsFirstFeudRequest(const std::string& url)
{
    if (url.find("lk_ff/get_feud_state/") == url.npos || !FactionFeudManager::HasInstance()) return false;
    const FactionFeudManager& feud = *FactionFeudManager::Instance();
    return feud.forceRequestGetFeudState && !feud.firstReceiveGetFeudState;
}

Promise<bool> SpindleNetworkManager::WaitForTurn()
{
    const Promise<bool> turn;
    if (App::IsPaused()) turn.Resolve(true); // no frame may follow, and what is saved now must still get out
    else m_queued.Add(turn);
    return turn;
}

void SpindleNetworkManager::ReleaseQueue(bool mayLeave)
{
    for (const Promise<bool>& turn : std::exchange(m_queued, {})) turn.Resolve(mayLeave);
}

static const char* VerbOf(SpindleNetworkManager::Method method)
{
    if (method == SpindleNetworkManager::Method::Post) return "POST";
    return method == SpindleNetworkManager::Method::Get ? "GET" : "HEAD";
}

// Throws a NoReply when the last attempt has brought nothing for the caller. Where the game cannot go on without it, the player is told.
static void ThrowIfUnanswered(const WebRequest& request, const std::string& address, bool wasSent, SpindleNetworkManager::WhoTells whoTells)
{
    const NoReply error(address + " - " + NameOf(HttpStatus(request.Status())), wasSent);
    if (request.IsAborted()) throw error;
    if (request.IsNetworkError()) {
        const bool isStarting = SpindleSceneManager::HasInstance() && SpindleSceneManager::Instance()->IsInSpindleStartUpScene();
        if (isStarting || IsFirstFeudRequest(address)) SpindleNetworkManager::ShouldShowConnectErrorPopup();
        throw error;
    }
    if (request.Status() == 500 && ICMultiplayer::IsBlocked()) {
        if (whoTells == SpindleNetworkManager::WhoTells::Network) SpindleNetworkManager::ShouldShowConnectErrorPopup();
        throw error;
    }
}

static Ptr<SpindleResponseData> ReplyOf(const WebRequest& request)
{
    const auto reply = New<SpindleResponseData>();
    reply->StatusCode = request.Status();
    reply->Data = request.Data().empty() ? "{}" : request.Data();
    reply->Headers = request.Headers();
    return reply;
}

// A promise that stays pending. A reload of the game drops the task that waits for it, so its caller never hears back.
static Promise<> Forever() { return Promise<>(); }

SpindleNetworkManager::Reply SpindleNetworkManager::SendRequest(
    std::string url, Method method, Value payload, WebRequest::Fields headers, std::optional<std::string> json, WhoTells whoTells)
{
    if (method == Method::Post && !url.ends_with("/")) url += "/";
    // Both attempts bear the same id, so that the server can answer again without doing it again.
    const bool hasId = std::ranges::any_of(headers, [](const auto& header) { return header.first == "X-Request-Id"; });
    if (method == Method::Post && !hasId) headers.emplace_back("X-Request-Id", Random::Guid());
    const std::string address = url.substr(0, url.find('?')); // for history, reports and errors: what follows may hold tokens
    if (!co_await WaitForTurn()) {
        if (GameConstants::isReloadingGame) co_await Forever();
        throw NoReply(address + " - 0", false);
    }
    m_history.Add(address);
    if (m_history.size() > kHistory) m_history.RemoveAt(0);

    Ptr<WebRequest> request;
    bool wasSent = false; // by either attempt
    for (bool isRetry : {false, true}) {
        request = New<WebRequest>(VerbOf(method), url);
        if (method == Method::Post) request->SetBody(json ? *json : EncodeForm(FormOf(Sign(payload))));
        const char* contentType = json ? "application/json" : "application/x-www-form-urlencoded";
        const std::string headerLog = SetHeaders(*request, OpenHeaders(method, headers, contentType));
        AddLogin(*request, url);
        request->SetTimeout(kTimeout);

        const double started = Clock::Real();
        m_running.Add(request);
        co_await request->Send();
        m_running.Remove(request);
        wasSent |= request->WasSent();
        if (GameConstants::isReloadingGame) co_await Forever();
        Track(*request, address, started, isRetry, headerLog);
        const bool isLost = !request->IsAborted() && request->IsNetworkError() && request->Status() == 0;
        if (!isLost) break;
    }

    ThrowIfUnanswered(*request, address, wasSent, whoTells);
    if (const auto tag = request->Header("etag")) {
        m_tag = *tag;
        SpindleLoadingUtils::SaveETag(*tag);
    }
    co_return ReplyOf(*request);
}

void SpindleNetworkManager::SaveCookies(const SpindleResponseData& reply)
{
    const auto cookie =
        std::ranges::find_if(reply.Headers, [](const auto& header) { return EqualIgnoringCase(header.first, "Set-Cookie"); });
    if (cookie != reply.Headers.end()) m_cookies = cookie->second.substr(0, cookie->second.find(';'));
}

std::string SpindleNetworkManager::GetRequestHistory() const
{
    std::string text;
    for (const std::string& url : m_history) text += url + ", ";
    return text;
}

void SpindleNetworkManager::Reset()
{
    ReleaseQueue(false);
    for (const Ptr<WebRequest>& request : List(m_running)) request->Abort();
    m_cookies.clear();
    currentNonce.clear();
    m_clientKey.clear(); // the settings may be read anew
    m_tag.reset();
}

void SpindleNetworkManager::ShouldShowConnectErrorPopup()
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
        ZQXLocalization::Get("!!SERVER_RESPONSE_REQUEST_TIMEOUT"),
        Bind(SpindleStartUpScene::Instance().get(), &SpindleStartUpScene::ReloadGame), ZQXLocalization::Get("!!BUTTON_RETRY"),
        SimplePopupController::PopupPriority::ServerError);
}

// ---- The device's connection

void SpindleNetworkManager::OnCreated() { currentNetworkReachability = tempNetworkReachability = Device::Facts().reachability; }

void SpindleNetworkManager::OnFrame()
{
    ReleaseQueue(true);
    PollReachability();
}

void SpindleNetworkManager::PollReachability()
{
    m_sincePoll += Clock::GameDelta();
    if (m_sincePoll <= kPollInterval) return;
    m_sincePoll = 0;
    tempNetworkReachability = Device::Facts().reachability;
    if (tempNetworkReachability == currentNetworkReachability) return;
    const Value change = ValueMap{{"oldState", currentNetworkReachability}, {"newState", tempNetworkReachability}};
    SendEventMessage(CommonActions::NetworkReachabilityChanged, change);
    currentNetworkReachability = tempNetworkReachability;
}
