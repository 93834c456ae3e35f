#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Enums.h"

class Image;
class Sprite;
class Text;
class UITweenController;

// A new gem figure that rises or falls over the old one, once the player sees the page again.
class RosterSuperstarTrainersGemStatAnim : public Component {
    COMPONENT(RosterSuperstarTrainersGemStatAnim, Component)
public:
    void Populate(WrestlerStat stat, const std::string& text, bool rises);

    Ref<Image> GemImage, GlowImage;
    Ref<Text> val_NewValue;
    Ref<UITweenController> IncreaseStatTween, DecreaseStatTween;

private:
    Routine Play(bool rises);
};
