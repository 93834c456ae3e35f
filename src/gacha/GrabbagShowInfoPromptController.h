#pragma once
#include "engine/input/PointerEvent.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class ScrollView;

// Four pages to swipe through that explain bags. Parameter: "callback", which runs when it closes.
class GrabbagShowInfoPromptController : public UIScreen {
    COMPONENT(GrabbagShowInfoPromptController, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickClose();
    void OnClickLetsGo() { OnClickClose(); }
    void OnClickNext(); // for those who do not think of swiping
    void HandleOnEndDragContent();
    void SetHighlightDot(int page);

private:
    void GoToPage(int page);
    Routine MoveScroll(float from, float to, float seconds);

    Ref<ScrollView> scrollView;
    List<Ref<Image>> listDots;
    Ref<Button> letsGoButton, nextButton;
    Callback<> CallbackAfterClose;
    int m_page = 0;
    RoutineHandle m_move;
};

// Sits beside the scroll view, and tells the screen when a swipe is over.
class GrabbagShowInfoPromptContentDrag : public Component, public EndDragHandler {
    COMPONENT(GrabbagShowInfoPromptContentDrag, Component)
public:
    void OnEndDrag(PointerEvent& event) override { grabbagShowInfoPromptController->HandleOnEndDragContent(); }

    Ref<GrabbagShowInfoPromptController> grabbagShowInfoPromptController;
};
