#pragma once
#include "engine/scene/Component.h"

class Image;
class Material;

// Shows the current language's version of a picture, wherever there is one.
class LocalizedAsset : public Component {
    COMPONENT(LocalizedAsset, Component)
public:
    void OnCreated() override { LocalizeAsset(); }
    void LocalizeAsset();

    Ref<Image> image; // either of the two
    Ptr<Material> material;
};

// Texts at the end of a match that some languages have in the picture behind them.
class LocalizeEndMatchTextHelper : public Component {
    COMPONENT(LocalizeEndMatchTextHelper, Component)
public:
    void OnFirstFrame() override;
};
