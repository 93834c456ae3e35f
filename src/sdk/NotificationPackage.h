#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"

#include <string>

// Notes that the system shows while the game is away, and what the phone tells of them.
//
//     NotificationPackage::NotificationApi()->ScheduleLocalNotification("All healed!", 3600, {{"link", "roster"}});
class INotificationApi : public Shared {
public:
    INotificationApi();
    void TryToApproveNotifications(bool nonIntrusive) {} // this system needs no such question
    void ScheduleLocalNotification(
        const std::string& text, int64_t seconds, const Map<std::string, std::string>& extras = {}, const std::string& title = "");
    void ClearLocalNotifications();
    const std::string& GetPushToken() const { return m_pushToken; }

    // Whether it came from a server, and its fields. What came before anybody listened is told to the first who does.
    using Heard = Callback<bool, Value>;
    void SetOnNotificationReceived(Heard heard);
    void SetOnNotificationOpen(Heard heard);
    Event<std::string> OnPushTokenReceived, OnPushTokenRetrieveError;
    Event<bool> OnPushNotificationStatusChanged;
    Event<Value> OnRemoteOpened; // for packages of the SDK, which take nothing from the game

    // From the phone.
    void PushTokenChanged(const std::string& token);
    void StatusChanged(bool isEnabled);
    void Received(bool isRemote, const std::string& json);
    void Opened(bool isRemote, const std::string& json);

private:
    struct Arrival {
        bool isRemote;
        Value fields;
    };
    struct Listeners {
        Event<bool, Value> heard;
        List<Arrival> waiting;
        void Add(Heard listener);
        void Tell(Arrival arrival);
    };
    std::string m_pushToken;
    Listeners m_received, m_opened;
};

struct NotificationPackage {
    static Ptr<INotificationApi> NotificationApi(); // none where no SDK runs
    static void ClearLocalNotifications();
};

class NotificationNativeBridge : public Component {
    COMPONENT(NotificationNativeBridge, Component)
public:
    void HandleNativePushToken(std::string token);
    void HandleNativePushTokenError(std::string error);
    void HandleNativeNotificationStatus(std::string status);
    void HandleNativeLocalNotificationReceived(std::string json);
    void HandleNativeRemoteNotificationReceived(std::string json);
    void HandleNativeLocalNotificationOpen(std::string json);
    void HandleNativeRemoteNotificationOpen(std::string json);
    void OnCreated() override;
};
