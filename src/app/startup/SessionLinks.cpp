// What the sign-in managers ask of the game server.

#include "app/startup/SpindleSessionManager.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "net/SpindleNetworkManager.h"

static SpindleNetworkManager::Reply PostForm(const std::string& url, const ValueMap& form)
{
    return SpindleNetworkManager::Instance()->SendRequest(url, SpindleNetworkManager::Method::Post, form);
}

static void Ignore(const std::exception&) {}

void SpindleSessionManager::CheckAuth(const std::string& userId, LoginType type, LinkCallback callback, const std::string& providerToken)
{
    oldServer->CheckAuth(userId, type, std::move(callback), providerToken);
}

// ---- Connect

void SpindleSessionManager::ConnectAuth(const std::string& userId, const std::string& token, LoginType type, LinkCallback callback)
{
    oldServer->ConnectAuth(userId, token, type, std::move(callback));
}

void SpindleSessionManager::AuthFacebook(const std::string& userId, const std::string& token, LinkCallback callback)
{
    ConnectAuth(userId, token, LoginType::FACEBOOK, std::move(callback));
}

void SpindleSessionManager::AuthGameCenter(const std::string& userId, LoginType type, const std::string& token, LinkCallback callback)
{
    ConnectAuth(userId, token, type, std::move(callback));
}

// ---- Remap

void SpindleSessionManager::RemapAuth(const std::string& userId, const std::string& token, LoginType type, LinkCallback callback)
{
    oldServer->RemapAuth(userId, token, type, std::move(callback));
}

void SpindleSessionManager::RemapAuthFacebook(const std::string& userId, const std::string& token, LinkCallback callback)
{
    RemapAuth(userId, token, LoginType::FACEBOOK, std::move(callback));
}

void SpindleSessionManager::RemapAuthNorvaneID(const std::string& userId, const std::string& token, LinkCallback callback)
{
    RemapAuth(userId, token, LoginType::NORVANEID, std::move(callback));
}

void SpindleSessionManager::RemapAuthGameCenter(
    const std::string& userId, LoginType type, const std::string& token, LinkCallback callback, const std::string& advertisingId)
{
    oldServer->RemapAuth(userId, token, type, std::move(callback), advertisingId);
}

// ---- Disconnect

void SpindleSessionManager::DisconnectAuth(const std::string& accountId, LoginType type, LinkCallback callback)
{
    oldServer->DisconnectAuth(accountId, type, std::move(callback));
}

void SpindleSessionManager::DisconnectAuthFacebook(const std::string& userId, LinkCallback callback)
{
    DisconnectAuth(userId, LoginType::FACEBOOK, std::move(callback));
}

void SpindleSessionManager::DisconnectAuthNorvaneID(const std::string& userId, LinkCallback callback)
{
    DisconnectAuth(userId, LoginType::NORVANEID, std::move(callback));
}

// The server wants this type here, whichever the link was made with.
void SpindleSessionManager::DisconnectAuthGameCenter(const std::string& userId, LinkCallback callback)
{
    DisconnectAuth(userId, LoginType::GC, std::move(callback));
}

// ---- The device

void SpindleSessionManager::AddTrustedDeviceId(
    LoginType type, const std::string& userId, const std::string& providerToken, const std::string& trustedDeviceId)
{
    const ValueMap form{
        {"login_type", int(type)}, {"user_id", userId}, {"provider_token", providerToken}, {"trusted_device_id", trustedDeviceId}};
    const auto logInAgain = [](const Ptr<SpindleResponseData>&) {
        SpindleStartUpScene::Instance()->IsLoginNewFlow = false;
        SpindleStartUpScene::Instance()->ReloadGame();
    };
    PostForm(SpindleLoadingUtils::GetSetTrustDeviceURL(), form).Then(logInAgain).Catch(Ignore);
}

void SpindleSessionManager::RequestDeleteAppleAccount(const std::string& accountId, const std::string& accessToken)
{
    const ValueMap form{{"connect_id", accountId}, {"access_token", accessToken}};
    PostForm(SpindleLoadingUtils::GetRequestDeleteAppleAccountURL(), form).Catch(Ignore);
}

SpindleSessionManager::Reply SpindleSessionManager::SetDeviceToken(std::string token)
{
    co_return co_await PostForm(SpindleLoadingUtils::GetSetDeviceTokenURL(), ValueMap{{"device_token", token}});
}
