#pragma once
#include "core/ControllerLoader.h"

struct Quaternion;
struct Vector3;

// Plays effects: those of its lists, and by name the templates below VFX/. Each answers a new copy, or none when there is no
// such effect.
//
//     VFXManager::Instance()->PlayInCanvas("R57/Confetti", panel, 2, panel->GetTransform().GetPosition(), {});
class VFXManager : public Component {
    COMPONENT(VFXManager, Component)
public:
    static constexpr float kUntilFaded = -1; // a duration: as long as its particles live

    static Ref<VFXManager> Instance(); // none without a VFXManagerLoader
    static bool HasInstance() { return bool(Instance()); }

    // Callers give these a parent and an end.
    Ref<SceneObject> PlayVFX(int index, Vector3 position);
    Ref<SceneObject> PlayVFX(const std::string& name, Vector3 position);
    Ref<SceneObject> PlayVFX(const Ref<SceneObject>& effect, Vector3 position);
    // These end by themselves.
    Ref<SceneObject> Play(const std::string& name, float duration, Vector3 position, Quaternion rotation);
    Ref<SceneObject> PlayInCanvas(const std::string& name, const Ref<SceneObject>& parent, float duration, Vector3 position,
        Quaternion rotation, bool isAutoDestroy = true);

    // In the place of what the anchor held, until it is emptied again.
    static Ref<SceneObject> ReplaceAt(const Ref<SceneObject>& anchor, const std::string& name);

    void OnCreated() override;

    // The fight reads the last three itself.
    List<Ref<SceneObject>> vfx_list;
    Ref<SceneObject> vfx_damage_label, vfx_critFrame;
    List<Ref<SceneObject>> vfx_premoves; // by class of superstar
};

CONTROLLER_LOADER(VFXManagerLoader, VFXManager, "Prefabs/VFXManager")
