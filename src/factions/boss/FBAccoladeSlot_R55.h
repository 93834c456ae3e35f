#pragma once
#include "engine/scene/Component.h"

class Image;
class SceneObject;
class Text;
struct FBRoomSlotData_R53;

// One player after a boss battle, with what they were best at.
class FBAccoladeSlot_R55 : public Component {
    COMPONENT(FBAccoladeSlot_R55, Component)
public:
    void Populate(const FBRoomSlotData_R53& player, const std::string& title, int score, const std::string& tooltip, bool isMVP);

private:
    void OnClickIcon(); // tells what the title is for

    Ref<SceneObject> mvpIcon;
    Ref<Image> superstarIcon, superstarFrame;
    Ref<Text> titleText, wordsText, scoreText;
    std::string m_tooltip;
};
