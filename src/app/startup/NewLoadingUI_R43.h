#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

// A message and a bar that show how far a download is. Kept by its loader.
class NewLoadingUI_R43 : public Component {
    COMPONENT(NewLoadingUI_R43, Component)
public:
    static Ref<NewLoadingUI_R43> Instance();
    static bool HasInstance();
    void ShowUI();
    void HideUI();

    Function<bool, std::string&, float&> getProgressCallback; // asked for message and progress, 0 to 1
};
