#include "ui/text/OutlineDynamic.h"

#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

DESCRIBE(OutlineDynamic) { FIELDS(AutoSetRelativeSize, AutoSetGlobalSize, AutoSetBlackOrWhite, AutoSetInvertedColor) }

void OutlineDynamic::OnFirstFrame()
{
    text = GetComponent<Text>();
    if (!text) return;
    initialTextColor = lastKnownTextColor = text->GetColor();
    initialFontSize = lastKnownFontSize = text->GetFontSize();
    initialEffectSize = GetEffectDistance();
}

void OutlineDynamic::OnFrame()
{
    if (!text) return;
    bool isDue = !std::exchange(initialAdjustmentsApplied, true) || AutoSetGlobalSize;
    isDue |= lastKnownTextColor != text->GetColor() || lastKnownFontSize != text->GetFontSize();
    if (!isDue) return;
    lastKnownTextColor = text->GetColor();
    lastKnownFontSize = text->GetFontSize();
    if (AutoSetInvertedColor) AutoSetBlackOrWhite = false;
    if (AutoSetBlackOrWhite || AutoSetInvertedColor) AdjustColor();
    if (AutoSetGlobalSize) AutoSetRelativeSize = false;
    if (AutoSetRelativeSize || AutoSetGlobalSize) AdjustSize();
}

// Both colours go by the one that the label started with.
void OutlineDynamic::AdjustColor()
{
    const Color& color = initialTextColor;
    if (AutoSetBlackOrWhite) SetEffectColor((color.r + color.g + color.b) / 3 > 0.5f ? Color{0, 0, 0, 1} : Color{1, 1, 1, 1});
    else SetEffectColor({1 - color.r, 1 - color.g, 1 - color.b, color.a});
}

void OutlineDynamic::AdjustSize()
{
    if (AutoSetGlobalSize) SetEffectDistance(GetPixelPerfectSize());
    else if (initialFontSize > 0) SetEffectDistance(initialEffectSize * (float(text->GetFontSize()) / float(initialFontSize)));
}

Vector2 OutlineDynamic::GetPixelPerfectSize() const
{
    Vector2 size = initialEffectSize;
    for (SceneObject* object = &GetObject(); object; object = object->ParentInPlace()) {
        if (object->GetComponent<Canvas>()) return size;
        Vector3 scale = object->GetTransform().GetLocalScale();
        if (scale.x != 0) size.x /= scale.x;
        if (scale.y != 0) size.y /= scale.y;
    }
    return initialEffectSize;
}
