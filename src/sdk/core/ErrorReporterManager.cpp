#include "sdk/core/ErrorReporterManager.h"

#include "engine/core/Text.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"

ErrorReporterManager::ErrorReporterManager()
{
    AddErrorReporter("stub", New<IErrorReporter>(), true);
    // The manager goes with the providers, and they with the SDK.
    NorvaneServiceFactory::GetService<UserIdProvider>()->OnUserIdChanged += [this](std::string id) { Reporter()->SetUserId(id); };
    NorvaneServiceFactory::GetService<UserDataProvider>()->OnUserDataChanged += [this](UserData data) {
        Reporter()->SetUserName(data.Username);
        Reporter()->SetEmail(data.Email);
    };
    NorvaneServiceFactory::GetService<DeviceTokenProvider>()->OnDeviceTokenChanged +=
        [this](std::string token) { Reporter()->SetHalcyonToken(token); };
}

void ErrorReporterManager::AddErrorReporter(const std::string& name, Ptr<IErrorReporter> reporter, bool setAsDefault)
{
    if (name.empty() || !reporter) return QVLogger::LogWarning("Invalid Report Network tried to be added to the Report Manager");
    m_reporters.Set(ToLower(name), reporter);
    const std::string& userId = NorvaneServiceFactory::GetService<UserIdProvider>()->UserId;
    if (!userId.empty()) reporter->SetUserId(userId);
    if (setAsDefault) SetDefaultReporter(name);
}

void ErrorReporterManager::SetDefaultReporter(const std::string& name)
{
    if (name.empty()) return QVLogger::LogWarning("Called SetDefaultErrorReporter with null reporter name");
    if (m_reporters.Contains(ToLower(name))) m_default = ToLower(name);
}

const Ptr<IErrorReporter>& ErrorReporterManager::Reporter(const std::string& name) const
{
    const Ptr<IErrorReporter>* named = m_reporters.Find(ToLower(name));
    return named ? *named : m_reporters[m_default];
}

List<Ptr<IErrorReporter>> ErrorReporterManager::Reporters(const List<std::string>& names) const
{
    List<Ptr<IErrorReporter>> named;
    for (const std::string& name : names) named.Add(Reporter(name));
    return named;
}
