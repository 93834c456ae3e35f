#pragma once
#include "engine/scene/Component.h"

class Canvas;

// Covers the whole screen, so that nothing behind an opening can be touched.
class FullscreenBlocker : public Component {
    COMPONENT(FullscreenBlocker, Component)
public:
    static Ref<FullscreenBlocker> Instance(); // makes it on first use; none without its loader
    static bool HasInstance() { return bool(Instance()); }
    void SetActive(bool active);

    Ref<SceneObject> mRoot;
    Ref<Canvas> thisCanvas;
};
