#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class RectTransform;
class Text;

// An effect's name and its strength, at both ends of one line: they shrink together until they have room.
class R41_UpdateEffectFontSize : public Component {
    COMPONENT(R41_UpdateEffectFontSize, Component)
public:
    void OnFrame() override; // fits new texts
    void AdjustSizeForString();

    Ref<Text> valEffectName, valEffect;
    List<Ref<Text>> listTextNeedUpdate; // take the same size, and their room, too
    Ref<RectTransform> effectTextParent;
    float padding = 5;
    int minFontSize = 8;
    bool updateWidth = false; // puts both at the ends of their parent, as wide as they need

private:
    int mOriginalFontSize = 0;
    std::string mPrevText, mPrevText1;
};
