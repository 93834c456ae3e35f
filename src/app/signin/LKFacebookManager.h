#pragma once
#include "app/signin/LinkedAccount.h"
#include "app/signin/ZQXFacebookManager.h"

// The link to the player's account at Facebook.
class LKFacebookManager : public ZQXFacebookManager, public LinkedAccount {
    COMPONENT(LKFacebookManager, ZQXFacebookManager)
public:
    LKFacebookManager();
    static Ref<LKFacebookManager> Instance();

    // Starts Facebook's SDK before it is needed, and signs out of it if the session has logged in by something else.
    void Init();
    void Link() override;
    void LoginCallback(bool success, const std::string& error);
    void Logout() override { ZQXFacebookManager::Logout(); }
    bool IsLoggedIn() const override { return ZQXFacebookManager::IsLoggedIn(); }

    void AuthFacebook();
    void OnConfirmRemapOrRestoreUserData(bool isRemap) override;
    void OnConfirmOverrideLinkedAccount() override;
    void Unlink(Callback<> done);

    std::string GetURLSchemeSuffix() const override;
    static std::string GetURLSchemeSuffixOf(std::string_view bundleId);

protected:
    std::string GetIdentity() const override { return FbUserId(); }
    std::string GetToken() const override { return GetAccessToken(); }
    void Connect() override { AuthFacebook(); }
    void OnRestoreAnswered(bool isRestored) override;

private:
    Routine AfterInit();
    void AuthFacebookCallback(const Value& data);
    void RemapAuthFacebookCallback(const Value& data);
    void Disconnect(const std::string& identity, Callback<> done);
};
