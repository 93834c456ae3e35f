#pragma once
#include "engine/core/Math.h"
#include "tests/support/TestRun.h"

#include <map>

class SceneObject;

// Plays as somebody does who never reads and never waits: presses whatever is there while the last change still runs, drags, goes
// back, types nonsense. It prefers what it has pressed least, and so gets about. The dice's seed decides the way.
class HastyPlayer : public GameControls {
public:
    explicit HastyPlayer(int framesAtOnce = 1) : m_framesAtOnce(framesAtOnce) {} // of 1/60 s, that a slow machine leaves out

    void Act();
    void Pass(int frames); // of 1/60 s
    bool PressSomething(); // false when nothing on the screen can be pressed
    void PressBack();
    void Rest(); // puts down what it held, and comes back to the game

    // How often it has pressed which button of which screen, in all games of this program.
    static std::map<std::string, int>& Pressed();

private:
    struct Target {
        Vector2 point;
        std::string place;
    };
    static std::vector<Target> FindTargets();
    void Tap(Vector2 point);
    void Swipe(Vector2 from, Vector2 to, int frames);
    void PressWithTwoFingers();
    void Type();
    void LookAway();

    int m_framesAtOnce;
};
