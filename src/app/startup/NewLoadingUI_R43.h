#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class Image;
class Text;

// A message and a bar that show how far a download is. Kept by its loader.
class NewLoadingUI_R43 : public Component {
    COMPONENT(NewLoadingUI_R43, Component)
public:
    using GetProgressCallback = Function<bool, std::string&, float&>; // fills in a message and the progress, from 0 to 1
    static constexpr float COUNTER_INTERVAL = 0.69f;                  // s between two calls of it

    static Ref<NewLoadingUI_R43> Instance();
    static bool HasInstance() { return bool(Instance()); }
    void ShowUI();
    void HideUI();
    void UpdateMessage();

    void OnFirstFrame() override;
    void OnFrame() override;

    bool forceBusy = false; // only kept for whoever sets it; the display does not change
    GetProgressCallback getProgressCallback;
    Ref<Text> messageLabel, percentLabel;
    Ref<SceneObject> progressBar;
    Ref<Image> progressBarFill;

private:
    void SetShown(bool shown);

    bool m_isShown = true; // from the start, before anybody calls ShowUI
    float m_sinceAsked = 0;
};
