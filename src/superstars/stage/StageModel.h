#pragma once
#include "engine/core/Routine.h"
#include "superstars/Forward.h"

// The model of a superstar as he stands in the front end, below `place`: in his skin, with animations of his own and a body that
// a finger finds. `model` stays none when there are no files of him.
Routine LoadStageModel(Ptr<WrestlerItem> wrestler, Ref<SceneObject> place, Ref<SceneObject>* model);

// What the tables and effects call a class, in every language. Empty for other colours.
std::string_view ClassNameOf(GemType color);
