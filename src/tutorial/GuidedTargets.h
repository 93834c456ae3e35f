#pragma once
#include "engine/core/Ref.h"

#include <string_view>

class SceneObject;

// Where the guided way of a new player leads: the object that a step of its table means by "BTN_GO", or none as long as it is not there.
Ref<SceneObject> FindGuidedTarget(std::string_view name);
