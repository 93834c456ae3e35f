#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class AbilityData;
class BossAbilityData;
class Image;

// The icon of a teammate's move.
class AbilityTeammateScript_R53 : public Component {
    COMPONENT(AbilityTeammateScript_R53, Component)
public:
    void Populate(const Ptr<AbilityData>& move);
    void Populate(const Ptr<BossAbilityData>& move); // has no frame

    Ref<Image> moveFrameImage, moveIconImage;

private:
    void ShowIcon(const std::string& path);
};
