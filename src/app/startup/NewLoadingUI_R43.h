#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class Canvas;
class Image;
class Text;

// A message and a bar that show how far a download is. Kept by its loader.
class NewLoadingUI_R43 : public Component {
    COMPONENT(NewLoadingUI_R43, Component)
public:
    static Ref<NewLoadingUI_R43> Instance();
    static bool HasInstance() { return bool(Instance()); }
    void ShowUI();
    void HideUI();
    void UpdateMessage();

    void OnFirstFrame() override;
    void OnFrame() override;

    Function<bool, std::string&, float&> getProgressCallback; // asked for message and progress, 0 to 1
    Ref<Text> messageLabel, percentLabel;
    Ref<SceneObject> progressBar;
    Ref<Image> progressBarFill;

private:
    void SetShown(bool shown);
    bool m_isShown = true;
    float m_sinceAsked = 0;
};
