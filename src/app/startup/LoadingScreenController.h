#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class Bundle;
class Camera;
class Text;
class UITweenController;
class WrestlerItem;
enum class TipsType : int;

// The cover between the front end and a battle. It loads the next scene and what that needs, and goes when nobody holds it.
class LoadingScreenController : public Singleton<LoadingScreenController> {
    COMPONENT(LoadingScreenController, Singleton<LoadingScreenController>)
public:
    bool IsPreloadDone() const { return shouldLoadCount == doneLoadingCount; }
    void SetLock(bool locked) { mIsLocked = locked; }
    static void HideWaitIndicator(); // releases one of the holds that a battle's loading leaves on the wait ring
    void StartSlideShow(TipsType type);
    void StopSlideShow(Callback<> done = nullptr);
    void PreloadDoneCallback(const Ptr<Bundle>& bundle);

    void OnFirstFrame() override;

    Ref<Camera> LoadingCamera;
    Ref<Text> mBuildVersion;
    Ref<UITweenController> HideLoadingScreenTween;
    bool mIsLocked = false;          // the cover stays, although all is loaded
    bool ReadyToMoveForward = false; // the scene is there with all it needs
    int shouldLoadCount = 0, doneLoadingCount = 0;

private:
    Routine Load();
    void StartPreloads();
    void PreloadFrontEnd();
    void PreloadBattle();
    void Stop();
    Routine DestroySelf();

    static inline int s_waitShowCount = 0; // survives a screen that is destroyed too early
};
