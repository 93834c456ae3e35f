#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class AudioClip;
class RectTransform;

// A padlock that shakes when somebody tries it.
class LockIconScript : public Component {
    COMPONENT(LockIconScript, Component)
public:
    void Shake();

    void OnFrame() override;

    Ref<RectTransform> lockIcon;
    Ptr<AudioClip> sfxShake;
    float shakeFactor = 0.3f; // of the icon's width
    float speed = 100;        // radians per second
    float duration = 0.5f;    // seconds

private:
    Vector3 m_rest;
    float m_left = 0;
    bool m_hasRest = false;
};

// Lies over a tile that is locked, and takes its taps.
class LockPanelScript : public Component {
    COMPONENT(LockPanelScript, Component)
public:
    void OnTap();

    Ref<LockIconScript> lockIcon;
};
