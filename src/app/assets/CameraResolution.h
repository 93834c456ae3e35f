#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Camera;
class Texture;

// Has the camera of its object draw a small picture, which a second camera shows enlarged in its place.
class CameraResolution : public Component {
    COMPONENT(CameraResolution, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

    float quality = 0.1f; // a fraction of the screen's resolution

private:
    void Resize(Camera& camera);
    void MakeDisplay(const Camera& camera);

    Ptr<Texture> target;
    Ref<Camera> aux;
    Vector2 m_screen; // the size for which the target was made
    float camDepth = 0;
};
