#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class Image;
class Scene;
class Text;
class TipsData;
class UITweenController;
enum class LoadMode;
enum class TipsType : int;

// Tips that follow each other while a scene loads.
class SlideShowController : public Singleton<SlideShowController> {
    COMPONENT(SlideShowController, Singleton<SlideShowController>)
public:
    static Ref<SlideShowController> GetOrMake();

    void TriggerSlideShow(TipsType type);
    void StopSlideShow(Callback<> done = nullptr); // ends with the show's object
    void Show();
    void Hide();

    // Tips for as long as the scope lasts, also above the dark panel.
    class Hold {
    public:
        explicit Hold(TipsType type);
        Hold(const Hold&) = delete;
        ~Hold();

    private:
        Ref<SlideShowController> m_show;
    };

    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override;

    Ref<Image> TipsImage, SuperstarTexture;
    Ref<Text> title, description, tipNum;
    Ref<UITweenController> showPanelTween, showTipTween, hidePanelTween, hideTipTween;
    float SlideShowInterval = 10;   // s
    List<std::string> texturePaths; // groups of superstars, one of whom stands beside a tip without a picture of its own
    bool IsNextSceneReady = false;

private:
    Routine Play(TipsType type);
    Routine Stop(Callback<> done);
    void ShowTip(const TipsData& tip);
    std::string PickPortrait() const;
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);

    RoutineHandle m_show;
    double m_lastCameraCheck = 0;
};
