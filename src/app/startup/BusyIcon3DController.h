#pragma once
#include "engine/scene/Component.h"

class Camera;
class Scene;
enum class LoadMode;

// The animated icon that covers scene changes and reloads.
class BusyIcon3DController : public Component {
    COMPONENT(BusyIcon3DController, Component)
public:
    static Ref<BusyIcon3DController> Instance();
    static bool HasInstance() { return bool(Instance()); }
    static void Show(bool show); // if there is one

    void EnableBusyIcon(bool enable); // only while it should show
    void RemapIconToCam(bool isLoading = false);
    bool isOn() const;
    static Ref<Camera> FindCameraForLayer(int layer);
    static Ref<Camera> FindCameraForLayer(int layer, const List<Ref<Camera>>& cameras);

    void OnEnabled() override;
    void OnFirstFrame() override;

    Ref<SceneObject> busyIconRoot, spinningRoot, loadingLabelRoot, loadingIconRoot;
    bool shouldShow = true;

private:
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);
};
