#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

class Component;
class SceneObject;
class UITweenController;

// How a belt or rune comes out of its bag or card: its tile lights up, longer for a rarer one. A tap ends it at once.
class TileReveal {
public:
    enum class From { Bag, Card };
    // Hides the tile's face until the bag or card has opened.
    void Prepare(Component& tile, const Ref<SceneObject>& face, From from);

    struct Show {
        Ref<UITweenController> tween;
        float seconds = 0;
        List<Ref<UITweenController>> others{}; // that a tap ends, too
        Ref<SceneObject> mail{};               // fades in at the end, for what went there
        Callback<> done{};                     // runs once
    };
    void Play(Component& tile, Show show); // while one plays, a second one does nothing
    bool IsPlaying() const { return bool(_currentRevealAnim); }

private:
    static Routine WaitForStage(Ref<SceneObject> face, From from);
    static Routine Run(Show show);
    RoutineHandle m_preparation, _currentRevealAnim;
};
