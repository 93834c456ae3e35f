#pragma once

class CanvasGroup;
class Graphic;

// Makes a part of the screen more or less transparent, whatever kind of part it is.
struct UIAlphaExtension {
    static void SetAlpha(CanvasGroup& group, float alpha);
    static void SetAlpha(Graphic& textOrImage, float alpha); // red, green and blue stay
};
