#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class Camera;
class RectTransform;

// The board's camera. Others that stand in its list see what it sees.
class PZGameCameraUI_R50 : public Singleton<PZGameCameraUI_R50> {
    COMPONENT(PZGameCameraUI_R50, Singleton<PZGameCameraUI_R50>)
public:
    Ref<Camera> theCamera;
    List<Ref<Camera>> copies;
    Ref<RectTransform> window; // through which gems are seen

    void OnCreated() override;
    void OnFrame() override;

private:
    void GiveWayToTheFight();

    float m_height = 0; // of the whole window
};
