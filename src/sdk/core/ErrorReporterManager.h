#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <string>

// A service that collects faults of the running game.
class IErrorReporter {
public:
    virtual ~IErrorReporter() = default;
    virtual void Log(const std::string& message, const std::string& breadcrumb) {}
    virtual void SetUserId(const std::string& userId) {}
    virtual void SetHalcyonToken(const std::string& deviceToken) {}
    virtual void SetCustomData(const std::string& category, const std::string& name, const std::string& value) {}
    virtual void SetUserName(const std::string& name) {}
    virtual void SetEmail(const std::string& email) {}
    virtual void ReportException(const std::string& error, const std::string& context, const Value& metadata) {}
    virtual void ReportError(const std::string& condition, const std::string& trace, const std::string& type) {}
    virtual void FocusChanged(bool hasFocus) {}
    virtual void PauseChanged(bool paused) {}
};

// The one place for reports of faults. It hands them to the default reporter: none that does anything until a package adds one.
//
//     NorvaneServiceFactory::GetService<ErrorReporterManager>()->Reporter()->ReportException(error, "assets", {});
class ErrorReporterManager : public Shared {
public:
    ErrorReporterManager();
    void AddErrorReporter(const std::string& name, Ptr<IErrorReporter> reporter, bool setAsDefault);
    void SetDefaultReporter(const std::string& name);
    const Ptr<IErrorReporter>& Reporter(const std::string& name = "") const;   // in any letter case; unknown names mean the default
    List<Ptr<IErrorReporter>> Reporters(const List<std::string>& names) const; // one for each name, also when two mean the same

private:
    Map<std::string, Ptr<IErrorReporter>> m_reporters;
    std::string m_default;
};
