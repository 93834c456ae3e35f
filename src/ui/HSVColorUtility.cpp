#include "ui/HSVColorUtility.h"

static float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }

void HSVColorUtility::RGBToHSV(Color color, float& H, float& S, float& V)
{
    float offset, difference, smaller;
    if (color.b > color.g && color.b > color.r) {
        offset = 4;
        difference = color.r - color.g;
        V = color.b;
        smaller = std::min(color.r, color.g);
    } else if (color.r < color.g) {
        offset = 2;
        difference = color.b - color.r;
        V = color.g;
        smaller = std::min(color.b, color.r);
    } else {
        offset = 0;
        difference = color.g - color.b;
        V = color.r;
        smaller = std::min(color.g, color.b);
    }
    H = S = 0;
    if (V == 0) return;
    float chroma = V - smaller;
    if (chroma != 0) {
        S = chroma / V;
        difference /= chroma;
    }
    H = (difference + offset) / 6;
    if (H < 0) H += 1;
}

Color HSVColorUtility::HSVToRGB(float H, float S, float V)
{
    if (S == 0) return {V, V, V, 1};
    if (V == 0) return {0, 0, 0, 1};
    float sector = std::floor(H * 6), f = H * 6 - sector;
    float p = (1 - S) * V, q = (1 - f * S) * V, t = (1 - (1 - f) * S) * V;
    Color color{0, 0, 0, 1};
    switch (int(sector)) {
    case 0:
    case 6: color = {V, t, p}; break;
    case 1: color = {q, V, p}; break;
    case 2: color = {p, V, t}; break;
    case 3: color = {p, q, V}; break;
    case 4: color = {t, p, V}; break;
    case 5:
    case -1: color = {V, p, q}; break;
    }
    return {Clamp01(color.r), Clamp01(color.g), Clamp01(color.b), 1};
}

Color HSVColorUtility::popLumHSV(Color color, float popAmt, bool alsoModSat)
{
    float H, S, V;
    RGBToHSV(color, H, S, V);
    float raised = V + popAmt;
    Color popped = HSVToRGB(H, S, Clamp01(raised)).WithAlpha(color.a);
    if (!alsoModSat) return popped;
    RGBToHSV(popped, H, S, V);
    return HSVToRGB(H, Clamp01(S - std::max(raised - 1, 0.0f)), V);
}

// Above 1 a part of the way up to 1, below 1 a part of the way down to 0.
static float Scaled(float value, float part) { return Clamp01(part > 1 ? value + (part - 1) * (1 - value) : value - (1 - part) * value); }

Color HSVColorUtility::adjustLumHSV(Color color, float lumPct)
{
    if (lumPct == 1) return color;
    float H, S, V;
    RGBToHSV(color, H, S, V);
    return HSVToRGB(H, S, Scaled(V, lumPct)).WithAlpha(color.a);
}

Color HSVColorUtility::adjustSatHSV(Color color, float satPct)
{
    if (satPct == 1) return color;
    float H, S, V;
    RGBToHSV(color, H, S, V);
    return HSVToRGB(H, Scaled(S, satPct), V).WithAlpha(color.a);
}

Color HSVColorUtility::colorMatchOnGrayTexture(Color color, float grayValue)
{
    float H1, S1, V1, H2, S2, V2;
    RGBToHSV(color, H1, S1, V1);
    RGBToHSV(color * grayValue, H2, S2, V2);
    float value = grayValue == 0 ? V1 : (V1 - V2) / grayValue + V1;
    return HSVToRGB(Clamp01(2 * H1 - H2), Clamp01(2 * S1 - S2), Clamp01(value)).WithAlpha(color.a);
}

Color HSVColorUtility::MixColorHueSat(Color color, Color hueColor)
{
    float H, S, V, ignored;
    RGBToHSV(hueColor, H, S, ignored);
    float hue, saturation;
    RGBToHSV(color, hue, saturation, V);
    return HSVToRGB(H, S, V).WithAlpha(color.a);
}

Color HSVColorUtility::adjustLumToGrayValue(Color color, float targetGV)
{
    float H, S, V;
    RGBToHSV(color, H, S, V);
    return HSVToRGB(H, S, Clamp01(targetGV)).WithAlpha(color.a);
}
