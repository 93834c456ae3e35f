#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class LoadingTextController_R33;
class UITweenController;

// The ring that turns while the game waits. Shows are counted; each needs its hide, of the same kind.
class ICWaitIndicator : public Component {
    COMPONENT(ICWaitIndicator, Component)
public:
    static Ref<ICWaitIndicator> Instance();
    static bool HasInstance() { return bool(Instance()); }

    // Locks the input at once; the ring appears after a moment, if it is still needed. In a battle it comes at once.
    void Show();
    void ShowInstant(bool lockInput); // after the same moment, but without fading in
    void ShowWithoutInputlock();      // visible at once
    void Hide(bool unlockInput = true);
    void HideButUI(bool unlockInput = true); // the ring stays on the screen
    void HideWithoutInputlock();
    bool Shown() const { return mShownCounter > 0; }
    // Takes away somebody else's show while the player is asked something, and gives it back unless he has hidden it meanwhile.
    void Lift();
    void PutBack();

    void ShowDarkPanelWithoutInputlock();
    void HideDarkPanelWithoutInputlock(bool native); // the system's indicator, too

    // Shows the ring for as long as the scope lasts, if there is one.
    class Hold {
    public:
        explicit Hold(bool locksInput = true);
        Hold(const Hold&) = delete;
        ~Hold();

    private:
        Ref<ICWaitIndicator> m_ring;
        bool m_locksInput;
    };

    // The same with the dark panel, which locks nothing.
    class DarkPanel {
    public:
        explicit DarkPanel(bool shown = true);
        DarkPanel(const DarkPanel&) = delete;
        ~DarkPanel();

    private:
        Ref<ICWaitIndicator> m_ring; // none: it is not shown
    };

    void OnCreated() override;
    void OnFrame() override;

    static inline float DelayTime = 1.2f; // s until a shown ring becomes visible
    Ref<SceneObject> hidableRoot;
    Ref<SceneObject> largeLoadingIcon; // of the dark panel
    Ref<Image> BG;
    Color defaultBGColor;                                 // as the template has it
    Ref<LoadingTextController_R33> LoadingTextController; // a label of the ring, if it has one
    Ref<UITweenController> ShowTween, HideTween, DarkPanel_ShowTween, DarkPanel_HideTween;
    bool ClearColorBG = false;  // no background the next times
    bool isHideLoading = false; // a slide show covers the screen: shows count, but are not seen
    bool ShownDarkPanel = false;
    int mShownCounter = 0;

private:
    void SetCounter(int shows);
    bool CountHide(bool unlockInput); // whether it was the last one
    void PlayRing();
    void StopPending();
    void OnHidden();
    Routine PlayLater();
    Routine JumpLater();

    int m_locks = 0;          // shows that lock the input
    int m_lifted[2] = {0, 0}; // shows that Lift has taken away: those that lock nothing, and those that lock
    RoutineHandle m_pending;  // a ring that will appear
};
