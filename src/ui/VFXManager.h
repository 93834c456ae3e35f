#pragma once
#include "core/Singleton.h"

struct Quaternion;
struct Vector3;

// Plays effects by name: templates below VFX/.
class VFXManager : public Component {
    COMPONENT(VFXManager, Component)
public:
    static Ref<VFXManager> Instance();
    static bool HasInstance() { return bool(Instance()); }

    // Below an object of a canvas, at a place in the world. None when there is no such effect.
    Ref<SceneObject> PlayInCanvas(const std::string& name, const Ref<SceneObject>& parent, float duration, Vector3 position, Quaternion rotation, bool isAutoDestroy = true);
};
