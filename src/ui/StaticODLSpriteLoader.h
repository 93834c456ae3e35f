#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class Image;

// Shows one picture that is loaded on demand.
class StaticODLSpriteLoader : public Component {
    COMPONENT(StaticODLSpriteLoader, Component)
public:
    void OnFirstFrame() override;

    Ref<Image> image;
    std::string pathODL;
};
