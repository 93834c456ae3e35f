#pragma once
#include "engine/scene/Component.h"

class EraAndStableData;
class Image;
class Text;

// The logo of a class, era or stable.
class EraAndStableTileScript : public Component {
    COMPONENT(EraAndStableTileScript, Component)
public:
    void Populate(const EraAndStableData& group);

private:
    Ref<Image> Icon;
    Ref<Text> label; // may be missing
};
