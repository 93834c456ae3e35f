#pragma once
#include "engine/animation/Tween.h"
#include "engine/scene/Component.h"

class RectTransform;
class ZQXText;

// Runs a text that is too long for its box through it, again and again.
class ScrollTextObject : public Component {
    COMPONENT(ScrollTextObject, Component)
public:
    Ref<SceneObject> objTarget; // moves, and holds the text
    Ref<ZQXText> objText;
    float MarqueeSpeedPixelPerSec = 50;
    int maxCharacter = -1; // texts of this length run; -1: all, 0: none
    bool isAnchorRight = false;
    bool mScrollDone = false;

    void ResetText(const std::string& text);
    void ResumeScrollText();
    void StopScroll();
    void SetText(); // back to its place
    void AdjustBaseTextSize() { AdjustMaxCharacterBasedOnLanguage(); }
    void OnCompleteScrollTextiTween();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool IsLong(const std::string& text) const;
    void AdjustMaxCharacterBasedOnLanguage();
    void StartScroll();
    void ReturnToStart();
    Routine Scroll();

    Ref<RectTransform> mask;
    Vector3 startLocalPos;
    std::string mText;
    bool bResetCoRoutine = false; // start in the next frame
    RoutineHandle ScrollCoRoutine;
    Tween m_run;
    float start_x = 0; // where the next run begins
};
