#pragma once
#include "sdk/messages/InAppMessageProvider.h"

#include <optional>

class ThrottledAction;

// Where a message was shown and what the player did with it, for the reports.
struct ShownMessage {
    std::string id, placement, screenCategory, screenSubcategory;
    std::optional<std::string> previousScreenId, previousScreenName, flowName;
    std::optional<int> flowOrder;
    std::optional<std::string> screenContent;
};

// Messages of the makers. Each comes at a placement, as a dialog of the system, as a picture that the SDK draws, or in a popup of the game:
//
//     InAppMessagingPackage::InAppMessageApi()->OnTriggeredNewInAppMessage += Bind(this, &Popup::OnMessage);
//     InAppMessagingPackage::InAppMessageApi()->TriggerInAppMessage("HOME");
class IInAppMessageApi : public Shared {
public:
    IInAppMessageApi();
    ~IInAppMessageApi() override;

    void EnableServerConnection(); // until then only what was kept is known
    void TriggerInAppMessage(const std::string& placement);
    void ForceTriggerInAppMessage(const std::string& id); // whatever its dates, rules and caps say
    bool InAppMessageExists(const std::string& id) const { return bool(m_store->GetById(id)); }
    bool InAppMessageIsPrefetched(const std::string& id) const;
    bool InAppMessageIsActive(const std::string& id) const;
    void FetchInAppMessages();
    void ChangePrefetchedMessages(std::set<std::string> ids) { m_store->prefetched = std::move(ids); }
    Map<std::string, List<InAppMessageStatus>> GetInAppMessagesPlacementStatus(const std::string& placement) const;
    void Reset(); // nothing is left of messages and counts, of any player

    // Another source in place of the service. It calls back with {"messages": [...]}, whenever it has them.
    Callback<Callback<std::string>> OnInAppMessagesRawServerFetched;
    Event<std::string, Ptr<InAppMessage>> OnTriggeredNewInAppMessage; // placement and message, for the game's own popups
    Event<List<Ptr<InAppMessage>>>& OnInAppMessagesRetrieved() { return m_store->OnRetrieved; }

    void HandleImpression(const ShownMessage& shown);
    void HandleAction(const ShownMessage& shown, const std::string& interactionObject, std::optional<std::string> objectCategory = {});

    // Asks by itself every three minutes, unless told otherwise.
    void StopInAppMessagePoller() { m_polls = false; }
    void StartInAppMessagePoller() { m_polls = true; }
    void ChangePollerTimer(int minutes);

    // For the package.
    void Begin();
    void Poll();

private:
    void Show(const std::string& placement, const Ptr<InAppMessage>& message);
    void OnUserChanged(std::string userId);

    Ptr<InAppMessageProvider> m_store;
    Ptr<ThrottledAction> m_poller;
    bool m_asksServer = false, m_polls = true;
};

struct InAppMessagingPackage {
    static Ptr<IInAppMessageApi> InAppMessageApi(); // none where no SDK runs
};
