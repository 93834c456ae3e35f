#pragma once
#include "engine/input/PointerEvent.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class ScrollView;

// Three pages that tell what a faction is good for. With the parameter "openLastPage", only what the last one leads to.
class FactionWelcomePromptController : public UIScreen {
    COMPONENT(FactionWelcomePromptController, UIScreen)
public:
    void Setup() override { SetHighlightDot(0); }
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickLetsGo() { OnClickClose(); }
    void OnClickClose(); // and on to the faction, or to those that the player can join
    void OnClickNext();  // for those who do not think of swiping
    void HandleOnEndDragContent();
    void SetHighlightDot(int page);

private:
    void GoToPage(int page);
    Routine MoveScroll(float from, float to, float seconds);

    Ref<ScrollView> scrollView;
    List<Ref<Image>> listDots;
    Ref<Button> letsGoButton, nextButton;
    Ref<SceneObject> enterpriseItem; // in place of the pages
    int m_page = 0;
    RoutineHandle m_move;
};

// Sits beside the scroll view, and tells the screen when a swipe is over.
class FactionWelcomePromptContentDrag : public Component, public EndDragHandler {
    COMPONENT(FactionWelcomePromptContentDrag, Component)
public:
    void OnEndDrag(PointerEvent& event) override { factionWelcomePromptController->HandleOnEndDragContent(); }

    Ref<FactionWelcomePromptController> factionWelcomePromptController;
};
