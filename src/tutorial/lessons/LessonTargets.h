#pragma once
#include "engine/core/Ref.h"

class SceneObject;
class TutorialState;
struct LessonStep;

// What a step points at: the tile of a superstar, a node of the map, a button that an action has named.
namespace LessonTargets {

Ref<SceneObject> Find(const TutorialState& state);                // by the kind of its target; none as long as its screen is not there
bool Exists(const TutorialState& state);                          // as the table may ask
void Attach(const TutorialState& state, LessonStep& step);        // makes it the step's, once it is there
bool IsThere(const TutorialState& state, const LessonStep& step); // all that has to be seen before the step is shown
bool IsInReach(const LessonStep& step);                           // whether a finger can press what the step allows

} // namespace LessonTargets
