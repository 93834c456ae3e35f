#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "gacha/opening/CardPackage.h"

class Text;
class UITweenController;

// Says that the package wants to be tapped.
class GuideTextController : public Singleton<GuideTextController>, public ITimeOutDelegate {
    COMPONENT(GuideTextController, Singleton<GuideTextController>)
public:
    void InitGuideText() override;
    void OnShowGuideText(bool firstTime, bool didRevealSuperStar) override;
    void OnHideGuideText() override;

    Ref<Text> guideText;
    Ref<UITweenController> GuideText_Show;
    bool UserDidTap = false;

private:
    Routine ShowInNextFrame();
};
