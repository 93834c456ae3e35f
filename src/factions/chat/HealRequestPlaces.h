#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class Text;

// One of the player's superstars who waits for help, or room for one.
class HealRequestPlace : public Component {
    COMPONENT(HealRequestPlace, Component)
public:
    void Populate(const Ptr<WrestlerItem>& superstar); // none: the place is free
    void OnClick();                                    // on a free one: to choose somebody

private:
    Ref<SceneObject> position, tile, points; // while it is free; while it isn't
    Ref<Image> face;
    Ref<Text> healPoint;
};

// The places side by side, and how many are free. They follow what the server tells.
class HealRequestPlaces : public Component {
    COMPONENT(HealRequestPlaces, Component)
public:
    void UpdateWrestlerHelp();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    Ref<SceneObject> places, placeTemplate;
    Ref<Text> helpAvailable;
    Ref<SceneObject> HelpStack_Root; // how many superstars could still ask for help
    Ref<Text> HelpStack_Text;
    float m_age = 0;
};
