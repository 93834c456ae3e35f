#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"

#include <string>

// The help desk.
class ICustomerSupportApi {
public:
    virtual ~ICustomerSupportApi() = default;
    virtual void ShowHelp() = 0;
    virtual void ShowFAQ(const std::string& faqId) = 0;
    virtual void ShowFAQSection(const std::string& sectionId) = 0;
    virtual void StartSupportConversation() = 0;
    virtual void AddCustomMetadata(const std::string& key, const std::string& value) = 0; // for the player's future tickets
    virtual int GetPendingNotificationsCount(Callback<int> refreshed) = 0;                // answers that wait for the player
    virtual void Login(const std::string& userId) = 0;
    virtual void LogOut() = 0;
    virtual std::string GetPushOrigin() const = 0; // by which its notifications can be told
};

struct CustomerSupportPackage {
    static Ptr<ICustomerSupportApi> CustomerSupportApi(); // none where no SDK runs
};
