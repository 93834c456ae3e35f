#include "app/profile/GoogleInappReviewHandler.h"

#include "engine/system/Services.h"

DESCRIBE(GoogleInappReviewHandler) { OPERATIONS(PreloadInAppReview, OpenInAppReview) }

void GoogleInappReviewHandler::PreloadInAppReview()
{
    Services::Get().review.Request(Bind(this, [](GoogleInappReviewHandler& self, StoreReviewError error) {
        if (!self.m_isRunningInAppReview) self.m_isPrepared = error == StoreReviewError::NoError;
    }));
}

void GoogleInappReviewHandler::OpenInAppReview()
{
    if (!m_isPrepared || std::exchange(m_isRunningInAppReview, true)) return;
    Services::Get().review.Launch(
        Bind(this, [](GoogleInappReviewHandler& self, StoreReviewError) { self.m_isPrepared = self.m_isRunningInAppReview = false; }));
}
