#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class AudioSource;
class ZQXText;

// One choice of a drop-down list.
class SortTypeTileScript : public Component {
    COMPONENT(SortTypeTileScript, Component)
public:
    void SetSelected(bool selected);
    void OnClick();
    void OnPlayAudio();

    Ref<ZQXText> SortName;
    int ButtonIndex = -1;
    Ref<SceneObject> DefaultBG, SelectedBG;
    Ref<AudioSource> btnOnClickAudioSource;
    Callback<int> OnClickCallback; // with the button's index
    Callback<> OnClickAudioCallback;
};
