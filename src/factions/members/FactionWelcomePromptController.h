#pragma once
#include "engine/input/PointerEvent.h"
#include "ui/popups/IntroPages.h"

// Three pages that tell what a faction is good for. With the parameter "openLastPage", only what the last one leads to.
class FactionWelcomePromptController : public IntroPages {
    COMPONENT(FactionWelcomePromptController, IntroPages)
public:
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickClose() override; // and on to the faction, or to those that the player can join

private:
    Ref<SceneObject> enterpriseItem; // in place of the pages
};

// Sits beside the scroll view, and tells the screen when a swipe is over.
class FactionWelcomePromptContentDrag : public Component, public EndDragHandler {
    COMPONENT(FactionWelcomePromptContentDrag, Component)
public:
    void OnEndDrag(PointerEvent& event) override { factionWelcomePromptController->HandleOnEndDragContent(); }

    Ref<FactionWelcomePromptController> factionWelcomePromptController;
};
