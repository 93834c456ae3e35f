#pragma once
#include "tutorial/guide/GuideScreen.h"

class PZGameGridCellUI_R50;
class TutorialHand;
class TutorialState;
struct LessonStep;

// What a player sees of a lesson.
class LessonScreen : public GuideScreen {
    COMPONENT(LessonScreen, GuideScreen)
public:
    void Show(const TutorialState& state, const LessonStep& step);
    void SpeakOf(const GuidedTarget& target); // all else is dark; without a target everything is
    void HideStep();
    void HideAll();

    Ref<TutorialHand> boardHand;

    void OnFrame() override;

private:
    void KeepSpeechAway(const SceneObject& target);

    GuidedTarget m_spokenOf; // the speech must not cover it
};
