#pragma once
#include "engine/ui/MeshEffect.h"

class Text;

// An outline that follows the size of its label, and takes a colour that stands out against it.
class OutlineDynamic : public Outline {
    COMPONENT(OutlineDynamic, Outline)
public:
    bool AutoSetRelativeSize = false; // grows with the font
    bool AutoSetGlobalSize = false;   // the same on the screen, however its parents are scaled
    bool AutoSetBlackOrWhite = false;
    bool AutoSetInvertedColor = false;

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void AdjustColor();
    void AdjustSize();
    Vector2 GetPixelPerfectSize() const;

    Color initialTextColor, lastKnownTextColor;
    int initialFontSize = 0, lastKnownFontSize = 0;
    Vector2 initialEffectSize;
    bool initialAdjustmentsApplied = false;
    Ref<Text> text;
};
