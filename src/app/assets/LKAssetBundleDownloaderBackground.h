#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class Camera;
class RawImage;
class Scene;
enum class LoadMode;

// A picture over the whole screen, behind the progress of a download.
class LKAssetBundleDownloaderBackground : public Singleton<LKAssetBundleDownloaderBackground> {
    COMPONENT(LKAssetBundleDownloaderBackground, Singleton<LKAssetBundleDownloaderBackground>)
public:
    void OnEnabled() override;
    void OnFirstFrame() override;

    Ref<RawImage> background;
    std::string backgroundTextureResourceName;
    Ref<Camera> cameraToDelete; // used only until the first scene load
    bool ready = false;         // it has been drawn

private:
    Routine BecomeReady();
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);
};
