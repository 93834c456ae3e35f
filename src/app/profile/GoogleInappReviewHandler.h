#pragma once
#include "core/Singleton.h"

// The store's own sheet for a review. It is asked for ahead of time, and each time is good for one launch.
class GoogleInappReviewHandler : public SpindleSingleton<GoogleInappReviewHandler> {
    COMPONENT(GoogleInappReviewHandler, BusComponent)
public:
    void PreloadInAppReview();
    void OpenInAppReview(); // nothing while none is prepared, or while one is open

private:
    bool m_isPrepared = false, m_isRunningInAppReview = false;
};
