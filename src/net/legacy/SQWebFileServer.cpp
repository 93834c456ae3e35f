#include "net/legacy/SQWebFileServer.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/StartUpReports.h"
#include "core/TFUtils.h"
#include "engine/core/Hash.h"
#include "engine/system/Files.h"
#include "net/legacy/DigestAuthorization.h"
#include "net/legacy/TFWebClient.h"
#include "net/Player.h"
#include "net/SQSettings.h"
#include "net/ZQXHttpHealthMonitor.h"

using Method = SpindleNetworkManager::Method;

static std::optional<std::string> TryRead(const std::string& path)
{
    std::string content;
    if (!Files::TryRead(path, content)) return std::nullopt;
    return content;
}

void SQWebFileServer::SetPlayerInfo(const Player& player)
{
    eTagFile = player.CacheFile("lastETag");
    playerGameUri = SpindleLoadingUtils::GetGameDataURL(player.playerId);
}

// A server that asks who is there gets the request once more, with the answer.
void SQWebFileServer::SendAuthorized(const std::string& method, const std::string& url, Headers headers, Transfer send, Done callback)
{
    send(headers, Bind(this, [=](SQWebFileServer& self, const TFWebFileResponse& response) {
        const List<std::string> challenges = response.HeaderValues("WWW-Authenticate");
        const bool isChallenged = response.StatusCode == 401 && challenges.size() == 1;
        const auto answer = isChallenged ? GenerateAuthHeader(challenges[0], self.Username, method, url) : std::nullopt;
        if (!answer) return callback(response);
        Headers authorized = headers;
        authorized.emplace_back("Authorization", *answer);
        send(authorized, callback);
    }));
}

void SQWebFileServer::Get(const std::string& path, Done callback)
{
    const std::string url = SQSettings::SERVER_URL() + "/" + path;
    const Transfer send =
        Bind(this, [url](SQWebFileServer& self, const Headers& headers, Done done) { self.GetFile(url, headers, Coding::Packed, done); });
    SendAuthorized("GET", url, TFWebClient::VersionHeaders(), send, callback);
}

void SQWebFileServer::GetById(const std::string& path, const std::string& id, Done callback)
{
    Get(path + "/" + EncodeUrlPart(id), callback);
}

// ---- The saved game

SpindleNetworkManager::Reply SQWebFileServer::GetGameData() const
{
    LKAnalyticsManager::TrackFirstStepFTUE("GetGameData");
    Headers headers;
    if (const auto tag = ReadETag()) headers.emplace_back("IfNoneMatch", *tag);
    return SpindleNetworkManager::Instance()->SendRequest(playerGameUri, Method::Get, ValueMap(), headers);
}

void SQWebFileServer::SaveGameData(const std::string& gameData, Done callback)
{
    Headers headers = TFWebClient::VersionHeaders();
    headers.emplace_back("Content-Type", "application/octet-stream");
    headers.emplace_back("x-nick-description", EncodeUrlPart(TFUtils::GetDeviceName()));
    if (const auto tag = ReadETag()) headers.emplace_back("If-Match", *tag);

    const Transfer send = Bind(this, [gameData](SQWebFileServer& self, const Headers& headers, Done done) {
        self.SaveFile(self.playerGameUri, gameData, headers, done);
    });
    SendAuthorized("PUT", playerGameUri, headers, send, Bind(this, [callback](SQWebFileServer& self, const TFWebFileResponse& response) {
        self.LastSuccessfulSave = DateTime::Now();
        if (const List<std::string> tags = response.HeaderValues("ETag"); !tags.empty()) self.SaveETag(tags[0]);
        callback(response);
    }));
}

void SQWebFileServer::DeleteGameData(Done callback)
{
    const Transfer send =
        Bind(this, [](SQWebFileServer& self, const Headers& headers, Done done) { self.DeleteFile(self.playerGameUri, headers, done); });
    SendAuthorized("DELETE", playerGameUri, TFWebClient::VersionHeaders(), send, callback);
}

std::optional<std::string> SQWebFileServer::ReadETag() const { return TryRead(eTagFile); }
void SQWebFileServer::SaveETag(const std::string& tag) const { Files::Write(eTagFile, tag); }
void SQWebFileServer::DeleteETagFile() const { Files::Delete(eTagFile); }

// ---- Tables

static std::string AssetPath(const std::string& assetName) { return Files::Join(SQSettings::PERSISTENT_ASSETS_PATH(), assetName); }

std::string SQWebFileServer::getAssetTagFileName(const std::string& assetPath)
{
    const size_t last = assetPath.find_last_of("./");
    const bool hasExtension = last != assetPath.npos && assetPath[last] == '.';
    return (hasExtension ? assetPath.substr(0, last) : assetPath) + ".etag";
}

std::optional<std::string> SQWebFileServer::ReadAssetETag(const std::string& assetPath) { return TryRead(getAssetTagFileName(assetPath)); }

std::optional<std::string> SQWebFileServer::CreateAssetMD5(const std::string& assetPath)
{
    const auto bytes = TryRead(assetPath);
    return bytes ? std::optional(Hex(Md5(*bytes))) : std::nullopt;
}

void SQWebFileServer::GetAssetURL(
    const std::string& path, const std::string& assetName, AssetCallback callback, const std::string& ifMatch, Purpose purpose)
{
    Headers headers;
    if (const auto sum = CreateAssetMD5(AssetPath(assetName))) headers.emplace_back("if-none-match", *sum);
    if (!ifMatch.empty()) headers.emplace_back("if-match", ifMatch);
    SpindleNetworkManager::Instance()
        ->SendRequest(SQSettings::SERVER_URL() + path, Method::Post, ValueMap(), headers)
        .Then(Bind(this,
            [=](SQWebFileServer& self, const Ptr<SpindleResponseData>& reply) { self.OnAssetURL(*reply, assetName, purpose, callback); }))
        .Catch([callback](const std::exception&) { callback(std::nullopt, 0); });
}

void SQWebFileServer::OnAssetURL(
    const SpindleResponseData& reply, const std::string& assetName, Purpose purpose, const AssetCallback& callback)
{
    last_blueprint_attempted_fetch = DateTime::Now();
    if (reply.StatusCode == 304) return callback(TryRead(AssetPath(assetName)), 304);
    if (reply.StatusCode != 200) return callback(std::nullopt, reply.StatusCode);

    const std::string tag = reply.GetFirstHeaderValue("etag");
    blueprint_etags.Set(assetName, tag.empty() ? CreateAssetMD5(AssetPath(assetName)).value_or("") : tag);
    const bool canWait = purpose == Purpose::Verify && reply.GetFirstHeaderValue("is_force_refresh") == "False";
    callback(reply.Data, canWait ? 304 : 200);
}

void SQWebFileServer::GetAssetData(const std::string& url, const std::string& assetName, AssetCallback callback)
{
    SpindleNetworkManager::Instance()
        ->SendRequest(url, Method::Get)
        .Then(Bind(
            this, [=](SQWebFileServer& self, const Ptr<SpindleResponseData>& reply) { self.OnAssetData(*reply, assetName, callback); }))
        .Catch([callback](const std::exception&) { callback(std::nullopt, 0); });
}

void SQWebFileServer::OnAssetData(const SpindleResponseData& reply, const std::string& assetName, const AssetCallback& callback)
{
    ZQXHttpHealthMonitor::UpdateStatus(reply.StatusCode);
    const std::string path = AssetPath(assetName);
    if (reply.StatusCode == 304) return callback(ReadAssetETag(path) ? TryRead(path) : std::nullopt, 304);
    if (reply.StatusCode != 200) return callback(std::nullopt, reply.StatusCode);

    Files::Write(path, reply.Data);
    if (const std::string tag = blueprint_etags.Get(assetName); !tag.empty()) Files::Write(getAssetTagFileName(path), tag);
    else Files::Delete(getAssetTagFileName(path));
    callback(reply.Data, 200);
}

void SQWebFileServer::GetRawAssetData(
    const std::string& path, const std::string& assetName, Done callback, const std::string& ifMatch) const
{
    Headers headers = TFWebClient::VersionHeaders();
    if (const auto tag = ReadAssetETag(AssetPath(assetName))) headers.emplace_back("If-None-Match", *tag);
    if (!ifMatch.empty()) headers.emplace_back("If-Match", ifMatch);
    TFWebFileServer().GetFile(SQSettings::SERVER_URL() + path, headers, Coding::Raw, callback); // without the login's cookies
}
