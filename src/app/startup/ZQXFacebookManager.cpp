/*
 * Wraps the Facebook SDK for login, logout and the player's id, email and token. Work that needs
 * the SDK goes through WaitForStart, which calls Init and then waits for m_state to reach Started,
 * by the SDK's answer or by the time-out. A login stores the user id in the preferences and
 * requests the profile, whose email is stored for FbEmail.
 */
#include "app/startup/ZQXFacebookManager.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpKeys.h"
#include "engine/system/Preferences.h"

DESCRIBE(ZQXFacebookManager) {}

static constexpr const char* kEmail = "FB_USER_EMAIL_KEY";
static constexpr double kLongestStart = 3; // s

static AccountLogin& Sdk() { return Services::Get().facebook; }

std::string ZQXFacebookManager::FbUserId()
{
    // The stored id comes first, then the linked one, then the SDK's current login. A stored 123
    // gives fb_123, while the linked id is returned without adding a prefix.
    if (const std::string stored = Preferences::GetText(StartUpKeys::kFacebookId); !stored.empty()) return "fb_" + stored;
    if (const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance())
        if (const std::string linked = session->GetLinkID(SQServer::LoginType::FACEBOOK); !linked.empty()) return linked;
    return Sdk().Current() ? "fb_" + Sdk().Current()->userId : "";
}

std::string ZQXFacebookManager::FbEmail() { return Preferences::GetText(kEmail); }
std::string ZQXFacebookManager::GetAccessToken() { return Sdk().Current() ? Sdk().Current()->token : ""; }

// ---- The SDK's start

void ZQXFacebookManager::Init(Callback<> initialized)
{
    // Only the first call starts the SDK. Later ones run their callback immediately, even while
    // the state is still Starting, so code that needs the SDK should use WaitForStart.
    if (m_state != State::NotStarted) return initialized();
    m_state = State::Starting;
    m_initialized = std::move(initialized);
    if (Sdk().IsStarted()) return OnStarted();
    Sdk().Start(Bind(this, &ZQXFacebookManager::OnStarted));
    m_timeOut = StartRoutine(GiveUpWaiting());
}

Routine ZQXFacebookManager::GiveUpWaiting()
{
    co_await RealSeconds(kLongestStart);
    // Moves the state to Started without the SDK's answer, so that logins and logouts held in
    // WaitForStart can go on after 3 seconds.
    OnStarted();
    LKAnalyticsManager::ReportStartupTime("FACEBOOK_INIT_TIME_OUT");
}

void ZQXFacebookManager::OnStarted()
{
    m_timeOut.Stop();
    m_state = State::Started;
    // A session that the SDK still holds refreshes the profile without a new login.
    if (Sdk().Current()) GetMyInfo();
    m_initialized();
}

Routine ZQXFacebookManager::WaitForStart()
{
    Init();
    while (m_state != State::Started) co_await NextFrame();
}

// ---- In and out

void ZQXFacebookManager::Login(const List<std::string>& permissions, LoginCallback done)
{
    StartRoutine(LoginWhenStarted(permissions, std::move(done)));
}

Routine ZQXFacebookManager::LoginWhenStarted(List<std::string> permissions, LoginCallback done)
{
    co_await WaitForStart();
    m_loginCallback = done;
    Sdk().LogIn(permissions, Bind(this, &ZQXFacebookManager::OnLoginResult));
}

void ZQXFacebookManager::OnLoginResult(const AccountLogin::Answer& result)
{
    // Success is judged by whether the SDK now has a current login; the result serves only for its
    // error text.
    const AccountLogin::Answer* login = Sdk().Current();
    if (login) {
        Preferences::SetText(StartUpKeys::kFacebookId, login->userId);
        GetMyInfo();
    }
    // The member is cleared before the callback runs, so a new login begun inside it keeps its own
    // callback.
    std::exchange(m_loginCallback, nullptr)(login != nullptr, login ? "" : result.error);
}

void ZQXFacebookManager::RemoveLoginCallback(const LoginCallback& callback)
{
    if (m_loginCallback == callback) m_loginCallback = nullptr;
}

void ZQXFacebookManager::GetMyInfo()
{
    Sdk().RequestProfile("/me?fields=id,name,email", [](const AccountLogin::Answer& profile) {
        if (!profile.error.empty()) return;
        // A failed request or a profile without an email leaves the stored address as it was.
        if (!profile.email.empty()) Preferences::SetText(kEmail, profile.email);
        if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackFacebookConnect(FbUserId(), profile.email);
    });
}

void ZQXFacebookManager::Logout()
{
    Preferences::SetText(StartUpKeys::kFacebookId, ""); // at once: a reload may follow, whose login would use it
    StartRoutine(LogoutWhenStarted());
}

Routine ZQXFacebookManager::LogoutWhenStarted()
{
    co_await WaitForStart();
    Sdk().LogOut();
}
