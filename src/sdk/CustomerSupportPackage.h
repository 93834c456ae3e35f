#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"

#include <string>

// The help desk, as the game sees it.
class ICustomerSupportApi {
public:
    virtual ~ICustomerSupportApi() = default;
    virtual void ShowHelp() = 0;
    virtual void AddCustomMetadata(const std::string& key, const std::string& value) = 0; // for the player's future tickets
    // Answers that wait for the player, as far as they are known; the callback hears a fresh number.
    virtual int GetPendingNotificationsCount(Callback<int> refreshed) = 0;
};

// What a provider of a help desk registers as a service. Without one the game's calls do nothing.
class ICustomerSupportService {
public:
    virtual ~ICustomerSupportService() = default;
    virtual void Init() {}
    virtual void RegisterPushToken(const std::string& token) {}
    virtual std::string GetPushOrigin() const { return ""; } // by which its notifications can be told
    virtual void Login(const std::string& userId) {}
    virtual void LogOut() {}
    virtual void ShowHelp() {}
    virtual void StartSupportConversation() {}
    virtual void AddCustomMetadata(const std::string& key, const std::string& value) {}
    virtual int GetPendingNotificationsCount() const { return -1; }
    virtual void GetPendingNotificationsCountAsync(Callback<int> refreshed) {}
};

// What it tells the reports.
class ICustomerSupportAnalytics {
public:
    virtual ~ICustomerSupportAnalytics() = default;
    virtual void TrackSessionBegin() {}
    virtual void TrackSessionEnd() {}
    virtual void TrackNewConversation() {}
    virtual void TrackUserReplyToConversation() {}
    virtual void TrackUserAcceptedResolution() {}
    virtual void TrackUserCompletedSatisfactionSurvey(const std::string& score) {}
};

struct CustomerSupportPackage {
    static Ptr<ICustomerSupportApi> CustomerSupportApi(); // none where no SDK runs
    static Ptr<ICustomerSupportAnalytics> CustomerSupportAnalytics();
};
