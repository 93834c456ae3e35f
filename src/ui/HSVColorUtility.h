#pragma once
#include "engine/core/Math.h"

// Darkens, brightens and tints colours. Hue, saturation and value lie between 0 and 1.
class HSVColorUtility {
public:
    static void RGBToHSV(Color color, float& H, float& S, float& V);
    static Color HSVToRGB(float H, float S, float V); // opaque

    // Raises the value. With `alsoModSat`, what exceeds 1 bleaches the colour, which then is opaque.
    static Color ModulateLuminanceByPercent(Color color, float luminanceValue, bool alsoModSat)
    {
        return popLumHSV(color, luminanceValue, alsoModSat);
    }
    static Color popLumHSV(Color color, float popAmt, bool alsoModSat);
    // 1 changes nothing, 0 gives black, 2 full brightness.
    static Color ModulateLuminanceToValue(Color color, float luminanceValue) { return adjustLumHSV(color, luminanceValue); }
    static Color adjustLumHSV(Color color, float lumPct);
    Color adjustLumHSVInvert(Color color, float lumPct) const { return adjustLumHSV(color, 2 - lumPct); }
    static Color adjustSatHSV(Color color, float satPct);

    // The tint that gives a texture of this grey the colour.
    static Color ModulateColorForGrayscale(Color color, float grayValueOffset) { return colorMatchOnGrayTexture(color, grayValueOffset); }
    static Color colorMatchOnGrayTexture(Color color, float grayValue);

    static Color MixColorHueSat(Color color, Color hueColor);
    static Color adjustLumToGrayValue(Color color, float targetGV);
    Color adjustAlpha(Color color, float alpha) const { return color.WithAlpha(alpha); }
};
