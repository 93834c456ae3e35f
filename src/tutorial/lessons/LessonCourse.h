#pragma once
#include "core/InputLock.h"
#include "engine/core/Math.h"
#include "tutorial/GuidedTargets.h"
#include "tutorial/lessons/LessonScreen.h"

#include <memory>

class TutorialController;
class TutorialState;

// How far the step under way is. A new one for each step, so nothing of the last is left behind.
struct LessonStep {
    // What the step waits for before it is shown.
    std::unique_ptr<InputLock::Hold> untilShown; // the player must not press anything else meanwhile
    std::unique_ptr<InputLock::Hold> untilDelayed;
    std::optional<float> delayed; // s of its delay that are over
    float waited = 0;             // s for its target

    // What is to be pressed, as an action of the step has named it.
    GuidedTarget forced;
    bool isForced = false;
    std::string pressedInstead; // a button whose work the press does
    GuidedTarget handTarget;    // where the hand points in place of the target
    GuideScreen::HandFrom hand = GuideScreen::HandFrom::Below;
    Vector3 handOffset;
    double nextLook = 0; // for a target that its kind tells; real time

    List<Ref<SceneObject>> allowed; // to be pressed
    float shown = 0;                // s for which it has been on screen, or since the last look at what is in reach
    bool isLockedAgain = false;     // for buttons that have come meanwhile
    float outOfReach = 0;           // s for which no finger could have pressed it
};

class LessonCourse {
public:
    Ptr<TutorialState> displayed;
    LessonStep step;
    std::unique_ptr<InputLock::Hold> untilNextFrame; // after each step
    bool isFromBefore = false;                       // the step began in another scene
    Ref<LessonScreen> screen;
};

// How lessons look. Made with the first one.
LessonScreen& ScreenOf(TutorialController& lessons);
