#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;
class WrestlerItem;
struct FBRoomSlotData_R53;

// The superstar with whom somebody fights the faction's boss: his face, class and talent, and the breaker that he brings.
class LobbySuperstar : public Component {
    COMPONENT(LobbySuperstar, Component)
public:
    void Populate(const FBRoomSlotData_R53& slot);
    void Populate(const WrestlerItem& superstar); // the player's own
    static std::string LevelText(int level);      // "Lv. 5"; of a breaker, or a boss

private:
    void Show(const std::string& id, const std::string& skinVisual, int talent, const std::string& breaker, int breakerLevel);

    // Parts of the template, each optional
    Ref<Image> portrait, bigPortrait, frame, classIcon, ground, breakerIcon;
    Ref<Text> talentText, breakerLevelText;
    Ref<SceneObject> breakerPart;
};
