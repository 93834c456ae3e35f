#pragma once
#include "engine/scene/Component.h"

class Image;
class Sprite;
class Text;

// One thing that a step unlocks, with its words.
class EnhanceInfoTileController : public Component {
    COMPONENT(EnhanceInfoTileController, Component)
public:
    void Populate(const Ptr<Sprite>& icon, const std::string& title, const std::string& body);

    Ref<Image> mIcon;
    Ref<Text> mTitle, mDescription;
};
