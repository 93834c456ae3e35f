#pragma once
#include "tutorial/guide/GuideScreen.h"

class Image;
class TutorialHand;
class TutorialState;
struct LessonStep;

// What a player sees of a lesson.
class LessonScreen : public GuideScreen {
    COMPONENT(LessonScreen, GuideScreen)
public:
    void Show(const TutorialState& state, const LessonStep& step);
    void SpeakOf(const GuidedTarget& target); // all else is dark; without a target everything is
    void CenterSpeech(bool centers);          // nobody stands beside it
    void HideStep();
    void EndLesson(); // what stays from step to step goes, too
    void HideAll();

    // Places that a row names by numbers, on the canvas
    struct Area {
        Vector2 middle, size;
    };
    void ShowShade(const Area& area); // the picture of a dark hall with a small hole in its middle
    void Cover(size_t which, const Area& area, bool catchesTouches);
    void CoverLater(const Area& area, bool catchesTouches); // the second one
    void HideShade();

    Ref<TutorialHand> boardHand;
    List<Ref<Image>> covers;

    void OnFrame() override;

private:
    void Speak(const TutorialState& state);
    void KeepSpeechAway(const SceneObject& target);

    GuidedTarget m_spokenOf; // the speech must not cover it
    std::optional<Area> m_shade;
    bool m_isCentered = false;
};
