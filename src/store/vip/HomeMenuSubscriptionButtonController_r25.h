#pragma once

// The button of the subscriptions on the home.
struct HomeMenuSubscriptionButtonController_r25 {
    static inline bool shouldShowBlog = true;
};
