#pragma once
#include "core/Singleton.h"

class Camera;

// The cameras of the front end.
class FrontEndCameraController : public Singleton<FrontEndCameraController> {
    COMPONENT(FrontEndCameraController, Singleton<FrontEndCameraController>)
public:
    Ref<Camera> FrontEndUICam;
};
