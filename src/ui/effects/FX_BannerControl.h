#pragma once
#include "engine/scene/Component.h"

// Shows one of its effects at a time, each chosen at random.
class FX_BannerControl : public Component {
    COMPONENT(FX_BannerControl, Component)
public:
    void OnFirstFrame() override;
    void ShowAnother();
    List<Ref<SceneObject>> movieFX;
};
