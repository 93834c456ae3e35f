#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class SBGBoostData;
class Text;
class UITweenController;

// A boost in the bar of the pull room. A tap explains it.
class SBGBoostInPullingEntry : public Component {
    COMPONENT(SBGBoostInPullingEntry, Component)
public:
    void Populate(const std::string& boostID, bool isOnInit); // those won meanwhile come first
    void OnClickBoost();
    void FlyIn();

    Ref<Image> boostIcon;
    Ref<UITweenController> flyInTweenController;
    Ref<Text> boostValue;

private:
    Routine PlaceBubble();

    Ptr<SBGBoostData> bData;
};
