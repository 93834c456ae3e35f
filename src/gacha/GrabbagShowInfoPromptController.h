#pragma once
#include "engine/input/PointerEvent.h"
#include "ui/popups/IntroPages.h"

// Four pages to swipe through that explain bags. Parameter: "callback", which runs when it closes.
class GrabbagShowInfoPromptController : public IntroPages {
    COMPONENT(GrabbagShowInfoPromptController, IntroPages)
public:
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickClose() override;

private:
    Callback<> CallbackAfterClose;
};

// Sits beside the scroll view, and tells the screen when a swipe is over.
class GrabbagShowInfoPromptContentDrag : public Component, public EndDragHandler {
    COMPONENT(GrabbagShowInfoPromptContentDrag, Component)
public:
    void OnEndDrag(PointerEvent& event) override { grabbagShowInfoPromptController->HandleOnEndDragContent(); }

    Ref<GrabbagShowInfoPromptController> grabbagShowInfoPromptController;
};
