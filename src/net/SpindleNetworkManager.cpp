#include "net/SpindleNetworkManager.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSceneManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Format.h"
#include "engine/core/Hash.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/net/HttpStatus.h"
#include "engine/system/Clock.h"
#include "factions/FactionFeudManager.h"
#include "net/ICMultiplayer.h"
#include "net/SQSettings.h"
#include "ui/SimplePopupController.h"

DESCRIBE(SpindleNetworkManager) {}

static constexpr int kTimeout = 30;          // s
static constexpr size_t kHistory = 10;       // addresses
static constexpr float kPollInterval = 0.5f; // s, of the device's connection
static constexpr int kReachabilityChanged = 500;

// ---- Replies

std::string SpindleResponseData::GetFirstHeaderValue(std::string_view name) const
{
    for (const auto& [header, value] : Headers)
        if (EqualIgnoringCase(header, name)) return value.substr(0, value.find(','));
    return {};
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

std::string SpindleNetworkManager::SignDictionary(const Value& payload)
{
    payload.Set("unique_nonce", Random::Guid());
    payload.Set("ts", TFUtils::EpochTime());
    std::vector<std::pair<std::string_view, const Value*>> fields;
    const ValueMap& map = payload.Map();
    for (size_t i = 0; i < map.size(); i++) fields.emplace_back(map.KeyAt(i), &map.ValueAt(i));
    std::ranges::sort(fields, [](const auto& a, const auto& b) { return CompareLinguistic(a.first, b.first) < 0; });

    std::string text;
    for (const auto& [key, value] : fields) {
        text += key;
        text += ToForm(*value);
    }
    text += currentNonce;
    std::string ascii;
    for (size_t i = 0; i < text.size(); i++) {
        const auto byte = static_cast<unsigned char>(text[i]);
        if (byte < 0x80) ascii += text[i];
        else if (byte >= 0xC0) ascii += byte >= 0xF0 ? "??" : "?"; // one for each UTF-16 unit
    }
    if (m_clientKey.empty()) m_clientKey = FromBase64(SQSettings::CLIENT_KEY());
    std::string signature = ToBase64(HmacSha256(m_clientKey, ascii));
    std::ranges::replace(signature, '+', '-');
    std::ranges::replace(signature, '/', '_');
    return signature;
}

// Anew for each attempt. Where the payload has a signature already, what follows it is not covered.
Value SpindleNetworkManager::Sign(const Value& payload)
{
    const Value copy = ValueMap();
    for (const auto& [key, value] : payload.Map()) copy.Set(key, key == "signature" ? Value(SignDictionary(copy)) : value);
    if (!copy.Contains("signature")) copy.Set("signature", SignDictionary(copy));
    return copy;
}

// ---- Requests

// Login and lobby token let others act for the player: they are for the game's own servers, while content hosts get requests, too.
static bool IsGameServer(const std::string& url)
{
    return url.starts_with(SQSettings::SERVER_URL()) || url.starts_with(SQSettings::FF_SERVER_URL());
}

std::string SpindleNetworkManager::SetHeaders(WebRequest& request, const std::string& url, Method method, const WebRequest::Fields& headers)
{
    WebRequest::Fields all{{"User-Agent", "Dodizudez Explorer v0.1"}, {"Client-Debug", "0"}}; // the server knows the game by it
    all.insert(all.end(), headers.begin(), headers.end());
    if (method == Method::Get) {
        if (!m_tag) m_tag = SpindleLoadingUtils::ReadETag();
        if (m_tag) all.emplace_back("IfNoneMatch", *m_tag);
    }
    all.emplace_back("X-LR-Client-Version", SpindleLoadingUtils::clientNativeVersion());
    all.emplace_back("X-LR-Client-Build-CL", SpindleLoadingUtils::clientBuildVersion());
    std::string log;
    for (const auto& [name, value] : all) {
        request.SetHeader(name, value);
        log += name + " : " + value + " ; ";
    }
    if (!IsGameServer(url)) return log;
    if (!m_cookies.empty()) request.SetHeader("Cookie", m_cookies);
    const std::string token = PlayerInfoScript::HasInstance() ? PlayerInfoScript::Instance()->lobbyAccessToken : "";
    if (!token.empty()) request.SetHeader("Authorization", "Bearer " + token);
    return log;
}

void SpindleNetworkManager::Track(
    const WebRequest& request, const std::string& url, double started, bool isRetry, const std::string& headerLog)
{
    if (!LKAnalyticsManager::HasInstance()) return;
    const std::string address = url.substr(0, url.find('?')); // what follows may hold tokens
    const double seconds = std::round((Clock::Real() - started) * 100) / 100;
    LKAnalyticsManager& analytics = *LKAnalyticsManager::Instance();
    const int status = request.Status();
    const auto asksFor = [&](const char* what) { return address.find(what) != address.npos; };
    const bool isExpected = status == 200 || status == 400 || asksFor("get_tourney_data_all") || asksFor("get_blueprints_zip_url") ||
                            asksFor("get_player_syndicate");
    if (!isExpected)
        analytics.TrackPlayerResponseErrorEvent(
            address, seconds, request.IsHttpError(), request.IsNetworkError(), status, isRetry, headerLog);
    analytics.TrackPlayerResponseEvent(address, seconds, request.IsHttpError(), request.IsNetworkError(), status, isRetry, headerLog);
}

// Without the feud's state its screens stay empty.
static bool IsFirstFeudRequest(const std::string& url)
{
    if (url.find("lk_ff/get_feud_state/") == url.npos || !FactionFeudManager::HasInstance()) return false;
    const FactionFeudManager& feud = *FactionFeudManager::Instance();
    return feud.forceRequestGetFeudState && !feud.firstReceiveGetFeudState;
}

SpindleNetworkManager::Reply SpindleNetworkManager::SendRequest(
    std::string url, Method method, Value payload, WebRequest::Fields headers, std::optional<std::string> json)
{
    if (method == Method::Post && !url.ends_with("/")) url += "/";
    m_history.Add(url.substr(0, url.find('?')));
    if (m_history.size() > kHistory) m_history.RemoveAt(0);

    bool wasSent = false; // by either attempt
    for (bool isRetry : {false, true}) {
        WebRequest::Fields form;
        if (method == Method::Post && !json)
            for (const auto& [key, value] : Sign(payload).Map()) form.emplace_back(key, ToForm(value));
        const Ptr<WebRequest> request = method == Method::Get    ? WebRequest::Get(url)
                                        : method == Method::Head ? WebRequest::Head(url)
                                        : json                   ? WebRequest::Post(url, *json, "application/json")
                                                                 : WebRequest::Post(url, form);
        const std::string headerLog = SetHeaders(*request, url, method, headers);
        request->SetTimeout(kTimeout);
        const double started = Clock::Real();
        m_running.Add(request);
        co_await request->Send();
        m_running.Remove(request);
        wasSent |= request->WasSent();
        if (GameConstants::isReloadingGame) co_await Promise<>(); // nobody waits for it any more
        Track(*request, url, started, isRetry, headerLog);

        const std::string error = url.substr(0, url.find('?')) + " - " + NameOf(HttpStatus(request->Status()));
        if (request->IsNetworkError()) {
            if (!isRetry && request->Status() == 0 && !request->IsAborted()) continue;
            const bool isStarting = SpindleSceneManager::HasInstance() && SpindleSceneManager::Instance()->IsInSpindleStartUpScene();
            if (isStarting || IsFirstFeudRequest(url)) ShouldShowConnectErrorPopup();
            throw NoReply(error, wasSent);
        }
        if (request->Status() == 500 && ICMultiplayer::IsBlocked()) {
            ShouldShowConnectErrorPopup();
            throw NoReply(error, wasSent);
        }
        const auto reply = New<SpindleResponseData>();
        reply->StatusCode = request->Status();
        reply->Data = request->Data().empty() ? "{}" : request->Data();
        reply->Headers = request->Headers();
        if (const auto tag = request->Header("etag")) {
            m_tag = *tag;
            SpindleLoadingUtils::SaveETag(*tag);
        }
        co_return reply;
    }
    throw std::logic_error("a request has two attempts");
}

void SpindleNetworkManager::SaveCookies(const SpindleResponseData& reply)
{
    const std::string cookie = reply.GetFirstHeaderValue("set-cookie");
    if (!cookie.empty()) m_cookies = cookie.substr(0, cookie.find(';'));
}

std::string SpindleNetworkManager::GetRequestHistory() const
{
    std::string text;
    for (const std::string& url : m_history) text += url + ", ";
    return text;
}

void SpindleNetworkManager::Reset()
{
    for (const Ptr<WebRequest>& request : List(m_running)) request->Abort();
    m_cookies.clear();
    currentNonce.clear();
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

void SpindleNetworkManager::OnCreated() { currentNetworkReachability = Device::Facts().reachability; }
void SpindleNetworkManager::OnFrame()
{
    m_sincePoll += Clock::GameDelta();
    if (m_sincePoll <= kPollInterval) return;
    m_sincePoll = 0;
    const Reachability now = Device::Facts().reachability;
    if (now == currentNetworkReachability) return;
    SendEventMessage(
        CommonActions(kReachabilityChanged), Value(ValueMap{{"oldState", int(currentNetworkReachability)}, {"newState", int(now)}}));
    currentNetworkReachability = now;
}
