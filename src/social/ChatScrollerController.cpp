#include "social/ChatScrollerController.h"

#include "core/InputLock.h"
#include "engine/core/Guard.h"
#include "engine/ui/ScrollView.h"
#include "social/ChatChannel.h"

DESCRIBE(ChatScrollerController) { FIELDS(myScroller) }

void ChatScrollerController::OnEnabled()
{
    MultiViewScrollerController::OnEnabled();
    if (myScroller) myScroller->scrolled += Bind(this, &ChatScrollerController::OnScrollerScrolled);
}

void ChatScrollerController::OnDisabled()
{
    if (myScroller) myScroller->scrolled -= Bind(this, &ChatScrollerController::OnScrollerScrolled);
    CancelAutoScroll();
    MultiViewScrollerController::OnDisabled();
}

// ---- More entries

void ChatScrollerController::OnScrollerScrolled(RecyclingList&, Vector2, float position)
{
    const float size = myScroller->GetScrollSize();
    if (!loadMore || size <= 0 || m_LoadingMore) return;
    const int direction = position < 0 ? -1 : position > size ? 1 : 0;
    if (direction == 0) checkForLoadingMore = true;
    if (direction == 0 || !checkForLoadingMore || !loadMore->ShouldLoadMoreChatMessages(direction)) return;
    checkForLoadingMore = false;
    std::optional<int64_t> start, end;
    loadMore->GetStartEndTimes(start, end);
    const std::optional<int64_t> token = direction < 0 ? start : end;
    if (token && (direction < 0 || *token > 0)) LoadMoreChatMessages(direction, *token, loadMore->loadMoreMessageCount());
    myScroller->GetScrollView()->StopMovement();
}

void ChatScrollerController::LoadMoreChatMessages(int direction, int64_t timeToken, int count)
{
    prevScrollSize = myScroller->GetScrollSize();
    prevScrollVelocity = myScroller->GetScrollView()->GetVelocity();
    expectedMessageCount = count;
    SetScrollerPos(direction > 0 ? std::max(prevScrollSize, 0.0f) : 0);
    prevScrollerPos = GetScrollerPos();
    prevMessageCount = data.Count();
    LoadMoreChatMessagesImpl(direction, timeToken);
}

void ChatScrollerController::LoadMoreChatMessagesImpl(int direction, std::optional<int64_t> timeToken)
{
    if (!timeToken || *timeToken == 0 || !loadMore) return OnLoaded(false, direction, 0);
    CancelAutoScroll();
    myScroller->GetScrollView()->SetComponentEnabled(false);
    bool isUnderWay = false;
    Guarded("a page of the chat", [&] {
        isUnderWay =
            loadMore->LoadMoreChatMessages(direction, *timeToken, expectedMessageCount, Bind(this, &ChatScrollerController::OnLoaded));
    });
    SetLoadingMore(isUnderWay);
    if (!isUnderWay) myScroller->GetScrollView()->SetComponentEnabled(true);
}

void ChatScrollerController::OnLoaded(bool success, int direction, int)
{
    if (!myScroller) return;
    // Entries of blocked players and of other teams count for nothing, so one pull may take several pages. And a list that doesn't fill its
    // view can't be pulled: what is missing there comes by itself.
    const bool isShort = direction < 0 && data.Count() > 0 && myScroller->GetScrollSize() <= 0;
    const bool isMissingSome = isShort || data.Count() - prevMessageCount < expectedMessageCount;
    if (loadMore && success && isMissingSome && loadMore->ShouldLoadMoreChatMessages(direction)) {
        std::optional<int64_t> start, end;
        loadMore->GetStartEndTimes(start, end);
        if (const std::optional<int64_t> token = direction < 0 ? start : end; token && *token != 0)
            return LoadMoreChatMessagesImpl(direction, token);
    }

    myScroller->GetScrollView()->SetComponentEnabled(true);
    const float size = myScroller->GetScrollSize();
    if (success && direction < 0 && size > 0 && size > prevScrollSize) SetScrollerPos(size - std::max(prevScrollSize, 0.0f));
    if (success && direction > 0 && GetScrollerPos() > prevScrollerPos) SetScrollerPos(prevScrollerPos);
    prevScrollSize = size;
    myScroller->GetScrollView()->SetVelocity(prevScrollVelocity);
    SetLoadingMore(false);
}

void ChatScrollerController::SetLoadingMore(bool loading)
{
    if (std::exchange(m_LoadingMore, loading) != loading) OnLoadStatusChanged(loading);
}

// ---- Gliding

void ChatScrollerController::ScrollToPosition(float position)
{
    if (!std::exchange(m_isGliding, true)) {
        InputLock::Lock();
        myScroller->GetScrollView()->StopMovement();
    }
    autoScrollToPos = position;
}

void ChatScrollerController::CancelAutoScroll()
{
    if (std::exchange(m_isGliding, false)) InputLock::Unlock();
}

void ChatScrollerController::OnPhysics()
{
    if (!m_isGliding) return;
    constexpr float kNear = 2, kPart = 0.2f;
    const float position = GetScrollerPos(), rest = autoScrollToPos - position;
    if (std::abs(rest) <= kNear) CancelAutoScroll();
    SetScrollerPos(m_isGliding ? position + rest * kPart : autoScrollToPos);
}
