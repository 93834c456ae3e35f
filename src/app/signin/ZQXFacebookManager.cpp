#include "app/signin/ZQXFacebookManager.h"

#include "app/signin/BindToMainThread.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/StartUpReports.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"

DESCRIBE(ZQXFacebookManager) {}

static constexpr const char* kEmail = "FB_USER_EMAIL_KEY";
static constexpr double kLongestStart = 3; // s

static AccountLogin& Sdk() { return Services::Get().facebook; }
static std::string StoredId() { return Preferences::GetText(StartUpKeys::kFacebookId); }

static std::string LinkedId()
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    return session ? session->GetLinkID(SQServer::LoginType::FACEBOOK) : "";
}

std::string ZQXFacebookManager::FbUserId()
{
    if (!StoredId().empty()) return "fb_" + StoredId();
    if (!LinkedId().empty()) return LinkedId();
    return Sdk().Current() ? "fb_" + Sdk().Current()->userId : "";
}

bool ZQXFacebookManager::IsLoggedIn() { return !StoredId().empty() || !LinkedId().empty(); }
std::string ZQXFacebookManager::FbEmail() { return Preferences::GetText(kEmail); }
std::string ZQXFacebookManager::GetAccessToken() { return Sdk().Current() ? Sdk().Current()->token : ""; }

// ---- The SDK's start

void ZQXFacebookManager::Init(Callback<> initialized)
{
    if (m_state != State::NotStarted) return initialized();
    m_state = State::Starting;
    m_initialized = std::move(initialized);
    if (Sdk().IsStarted()) return InitCallback();
    Sdk().Start(BindToMainThread(this, &ZQXFacebookManager::InitCallback));
    m_timeOut = StartRoutine(GiveUpWaiting());
}

Routine ZQXFacebookManager::GiveUpWaiting()
{
    co_await RealSeconds(kLongestStart);
    InitCallback();
    LKAnalyticsManager::ReportStartupTime("FACEBOOK_INIT_TIME_OUT");
}

void ZQXFacebookManager::InitCallback()
{
    m_timeOut.Stop();
    m_state = State::Started;
    if (Sdk().Current()) GetMyInfo();
    m_initialized();
}

Routine ZQXFacebookManager::WaitForStart()
{
    Init(nullptr);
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
    Sdk().LogIn(permissions, BindToMainThread(this, &ZQXFacebookManager::OnLoginResult));
}

void ZQXFacebookManager::OnLoginResult(const AccountAnswer& result)
{
    const AccountAnswer* login = Sdk().Current();
    if (login) {
        Preferences::SetText(StartUpKeys::kFacebookId, login->userId);
        GetMyInfo();
    }
    std::exchange(m_loginCallback, nullptr)(login != nullptr, login ? "" : result.error);
}

void ZQXFacebookManager::RemoveLoginCallback(const LoginCallback& callback)
{
    if (m_loginCallback == callback) m_loginCallback = nullptr;
}

void ZQXFacebookManager::GetMyInfo(FacebookCallback asked)
{
    Sdk().RequestProfile("/me?fields=id,name,email", BindToMainThread(this, &ZQXFacebookManager::OnProfile));
    asked("", Value());
}

void ZQXFacebookManager::OnProfile(const AccountAnswer& profile)
{
    if (!profile.error.empty()) return;
    if (!profile.email.empty()) Preferences::SetText(kEmail, profile.email);
    LKAnalyticsManager::TrackFacebookConnect(FbUserId(), profile.email);
}

void ZQXFacebookManager::Logout() { BindToMainThread(this, &ZQXFacebookManager::DoLogout)(); }

void ZQXFacebookManager::DoLogout()
{
    Preferences::SetText(StartUpKeys::kFacebookId, ""); // at once: a reload may follow, whose login would use it
    StartRoutine(LogoutWhenStarted());
}

Routine ZQXFacebookManager::LogoutWhenStarted()
{
    co_await WaitForStart();
    Sdk().LogOut();
}
