#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

class Component;
class UITweenController;

// How a belt or rune comes out of its bag: its tile lights up, longer for a rarer one. A tap ends it at once.
class TileReveal {
public:
    // `done` runs once, at the end. A second call while one plays does nothing.
    void Play(Component& tile, const Ref<UITweenController>& tween, float seconds, Callback<> done);

private:
    static Routine Run(Ref<UITweenController> tween, float seconds, Callback<> done);
    RoutineHandle m_run;
};
