#pragma once
#include "core/Singleton.h"

// The screen between two scenes.
class LoadingScreenController : public Singleton<LoadingScreenController> {
    COMPONENT(LoadingScreenController, Singleton<LoadingScreenController>)
};
