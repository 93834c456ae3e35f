#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class ScrollView;

// Pages to swipe through that explain something, a dot for each. The last one has the button that goes on.
class IntroPages : public UIScreen {
    COMPONENT(IntroPages, UIScreen)
public:
    void Setup() override { SetHighlightDot(0); }
    virtual void OnClickClose() = 0;
    void OnClickLetsGo() { OnClickClose(); }
    void OnClickNext(); // for those who do not think of swiping
    void HandleOnEndDragContent();

protected:
    void SetHighlightDot(int page);
    int LastPage() const { return listDots.Count() - 1; }

    Ref<ScrollView> scrollView;
    List<Ref<Image>> listDots;
    Ref<Button> letsGoButton, nextButton;

private:
    void GoToPage(int page);
    Routine MoveScroll(float from, float to, float seconds);

    int m_page = 0;
    RoutineHandle m_move;
};
