#pragma once
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "ui/lists/MultiViewScrollerController.h"

class ChatChannelLoadMoreMessages;

// A list of chat entries. Whoever pulls it past its end gets older ones from the channel, and the view stays where it was.
//
//     list->loadMore = channel;
//     list->SetData(rows);
//     list->Reset();
class ChatScrollerController : public MultiViewScrollerController {
    COMPONENT(ChatScrollerController, MultiViewScrollerController)
public:
    void LoadMoreChatMessages(int direction, int64_t timeToken, int count); // -1: older ones
    void ScrollToPosition(float position);                                  // glides there
    void CancelAutoScroll();
    bool loadingMore() const { return m_LoadingMore; }
    bool autoScrolling() const { return m_isGliding; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPhysics() override;

    Ptr<ChatChannelLoadMoreMessages> loadMore; // none: there is nothing more
    Event<bool> OnLoadStatusChanged;           // whether a page is under way

private:
    void OnScrollerScrolled(RecyclingList& list, Vector2 normalized, float position);
    void LoadMoreChatMessagesImpl(int direction, std::optional<int64_t> timeToken);
    void OnLoaded(bool success, int direction, int count);
    void SetLoadingMore(bool loading);

    bool m_LoadingMore = false;
    bool m_isGliding = false;        // it holds an input lock meanwhile
    bool checkForLoadingMore = true; // one page for each pull
    float autoScrollToPos = 0;
    // When the load began.
    float prevScrollSize = 0, prevScrollerPos = 0;
    Vector2 prevScrollVelocity;
    int prevMessageCount = 0, expectedMessageCount = 0;
};
