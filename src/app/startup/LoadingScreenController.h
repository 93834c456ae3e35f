#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class Camera;
class Text;
class UITweenController;
enum class TipsType : int;

// The cover between the front end and a battle. It loads the next scene and what that needs, and goes when nobody holds it.
class LoadingScreenController : public Singleton<LoadingScreenController> {
    COMPONENT(LoadingScreenController, Singleton<LoadingScreenController>)
public:
    bool IsPreloadDone() const { return shouldLoadCount == doneLoadingCount; }
    void SetLock(bool locked) { mIsLocked = locked; }
    static void HideWaitIndicator(); // releases one of the holds that a battle's loading leaves on the wait ring
    void StartSlideShow(TipsType type);
    void StopSlideShow(Callback<> done);
    void StopSlideShow(); // the end of the cover: it goes when the wait ring is released
    void PreloadDoneCallback() { doneLoadingCount++; }

    void OnFirstFrame() override;
    void OnFrame() override;

    Ref<Camera> LoadingCamera;
    Ref<Text> mBuildVersion;
    Ref<UITweenController> HideLoadingScreenTween;
    // For scenes that try a part of the game alone. Each acts once.
    bool LoadNextSceneManually = false; // the target takes the place of the loading scene
    bool LoadBattleDirectly = false;
    bool mIsLocked = false;          // the cover stays, although all is loaded
    bool ReadyToMoveForward = false; // the scene is there with all it needs
    int shouldLoadCount = 0, doneLoadingCount = 0;

private:
    Routine Load();
    void PreloadFrontEnd();
    void PreloadBattle();
    Routine DestroySelf();
};
