#pragma once
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class Image;
struct PointerEvent;
class R29ScrollRect;
class Text;

// Pages to swipe through, with a dot for each. This one tells what shards are; others derive from it and bring their own texts.
class ShardWelcomePromptController : public UIScreen {
    COMPONENT(ShardWelcomePromptController, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override;

    // For those that derive, in this order at the set-up.
    virtual void SetupConstant() {}
    virtual void LoadContentText() {}
    virtual void LoadBackgroundImage() {}

    virtual void HandleOnEndDragContent(); // comes to rest at the nearest page
    virtual void SetTitle(int index);
    void SetHighlightDot(int index);
    Routine MoveScroll(float start, float end, float duration);
    void OnClickNext();  // for those who do not think of swiping
    void OnClickClose(); // leads to the roster

    std::string PrefabName;
    Ref<R29ScrollRect> scrollView;
    List<Ref<SceneObject>> ListPanel;
    List<Ref<Image>> listDots; // one for each panel
    Ref<Text> title;
    Ref<SceneObject> nextButton, doneButton; // the second one on the last page only

protected:
    void OnBeginDrag(PointerEvent&);
    void OnEndDrag(PointerEvent&);
    void GoToPage(int index);

    float _cachedScrollPosition = 0; // where the last page came to rest
    int dotIndex = 0;
    int panelCount = 0;
    RoutineHandle m_moving;
};
