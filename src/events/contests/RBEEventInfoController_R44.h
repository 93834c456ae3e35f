#pragma once
#include "ui/stack/UIScreen.h"

class AudioClip;
class RBEInfo_R44;

// The screen of a contest. All that it shows is in its body.
class RBEEventInfoController_R44 : public UIScreen {
    COMPONENT(RBEEventInfoController_R44, UIScreen)
public:
    void ScrollToTaskTab();

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    using UIScreen::OnFocus;
    void OnFocus() override;

    Ref<RBEInfo_R44> rbeInfoController;
    Ptr<AudioClip> introSound;

protected:
    virtual int SortingOrder() const { return 52; }
    virtual void Fill(const ScreenInfo& info);
};

// The screen of a contest that feeds another one, with a way to its neighbours.
class FeederRBEController_R44 : public RBEEventInfoController_R44 {
    COMPONENT(FeederRBEController_R44, RBEEventInfoController_R44)
protected:
    int SortingOrder() const override { return 53; }
    void Fill(const ScreenInfo& info) override;
};
