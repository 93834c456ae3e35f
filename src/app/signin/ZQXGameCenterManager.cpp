#include "app/signin/ZQXGameCenterManager.h"

#include "app/signin/BindToMainThread.h"
#include "app/signin/PlayGamesIdentity.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"

DESCRIBE(ZQXGameCenterManager) {}

static constexpr const char* kNobody = "1000"; // the id that the services give when they know no player

static PlatformGames& Games() { return Services::Get().games; }

bool ZQXGameCenterManager::IsIPhone() { return TFUtils::GetIOSInt() > 0; }
bool ZQXGameCenterManager::IsSignedIn() { return Games().IsAuthenticated(); }
std::string ZQXGameCenterManager::GameCenterID() { return IsSignedIn() && Games().userId != kNobody ? "gpgs_" + Games().userId : ""; }

void ZQXGameCenterManager::NoteDeclined() { Preferences::SetInt("DeclineGooglePlaySignIn", 1); }

void ZQXGameCenterManager::ListenOnce(const Callback<bool>& listener)
{
    OnLoginResponse -= listener;
    OnLoginResponse += listener;
}

void ZQXGameCenterManager::AuthenticateTheFirstTime() { Games().Authenticate(nullptr); }

void ZQXGameCenterManager::SignIn(bool forAchievements)
{
    if (PlayGamesIdentity::HasChangedHands()) SpindleStartUpScene::Instance()->IsCheckIDGameCenter = true;
    if (IsIPhone() || !IsGameCenterAvailable()) return;
    ListenOnce(Bind(this, &ZQXGameCenterManager::OnSignInGameCenterCallback));
    if (IsSignedIn()) return callOnLoginResponse(true);

    m_isSigningIn = true;
    if (forAchievements && !m_timeOut) m_timeOut = StartRoutine(GiveUpWaiting()); // the player waits behind the ring
    Games().Authenticate(BindToMainThread(this, &ZQXGameCenterManager::UserAuthenticatedCallback));
}

Routine ZQXGameCenterManager::GiveUpWaiting()
{
    co_await Seconds(MiscParams::Instance().GPGSSignInTimeOut);
    CancelAuthen();
}

void ZQXGameCenterManager::CancelAuthen()
{
    if (m_isSigningIn) UserAuthenticatedCallback(false);
}

void ZQXGameCenterManager::UserAuthenticatedCallback(bool success)
{
    m_isSigningIn = false;
    m_timeOut.Stop();
    callOnLoginResponse(success);
}

void ZQXGameCenterManager::callOnLoginResponse(bool success)
{
    if (OnLoginResponse.HasListeners()) OnLoginResponse(success);
    else NoteDeclined();
}

bool ZQXGameCenterManager::SignOut() { return !IsIPhone() && IsSignedIn(); }
