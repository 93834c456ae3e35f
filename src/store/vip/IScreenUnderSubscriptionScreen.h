#pragma once

// A screen that steps aside while an offer of subscriptions covers it.
class IScreenUnderSubscriptionScreen {
public:
    virtual ~IScreenUnderSubscriptionScreen() = default;
    virtual void HideOnPushSubscriptionScreen() = 0;
    virtual void ShowOnCloseSubscriptionScreen() = 0;
};
