#pragma once
#include "engine/scene/Component.h"

class Text;

// A badge that shows one of four things, or nothing.
class BadgeScript_R51 : public Component {
    COMPONENT(BadgeScript_R51, Component)
public:
    void ShowStackCountText(const std::string& text); // an empty one keeps the last
    void DisplayStackCount(bool shouldShow, const std::string& text);
    void ShowFreeText() { ShowOnly(freeTxt); }
    void ShowNewText() { ShowOnly(newTxt); }
    void ShowNewLootVFXText() { ShowOnly(newLootVFX); }
    void Deactive() { ShowOnly(nullptr); }

private:
    void ShowOnly(const Ref<SceneObject>& face);

    Ref<SceneObject> freeTxt, newTxt, newLootVFX, stackCountPlate;
    Ref<Text> stackCountLbl;
};
