#pragma once
#include "engine/scene/Component.h"

class Image;
class PushMessageData;
class Text;

// One kind of notification, as the prompt about notifications lists it.
class TriggerPointTileScript : public Component {
    COMPONENT(TriggerPointTileScript, Component)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_trigger_point_tile";
    void Populate(const PushMessageData& row);

private:
    Ref<Text> txtTriggerName;
    Ref<Image> iconImage;
};
