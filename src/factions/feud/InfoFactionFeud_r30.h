#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class Sprite;
class Text;

// Says that only men, or only women, fight in a feud: "genderRequire" is a GenderType.
class InfoFactionFeud_r30 : public UIScreen {
    COMPONENT(InfoFactionFeud_r30, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<Image> bgImage;
    Ref<Text> textDesc1, textDesc2;
    Ptr<Sprite> bgSpriteMaleOnly, bgSpriteFemaleOnly;
};
