#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"

#include <string>

// The help desk.
class ICustomerSupportApi {
public:
    virtual ~ICustomerSupportApi() = default;
    virtual void ShowHelp() = 0;
    virtual void AddCustomMetadata(const std::string& key, const std::string& value) = 0; // for the player's future tickets
    virtual int GetPendingNotificationsCount(Callback<int> refreshed) = 0;                // answers that wait for the player
};

struct CustomerSupportPackage {
    static inline Ptr<ICustomerSupportApi> CustomerSupportApi; // none until the SDK has set one up
};
