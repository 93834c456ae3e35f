#include "ui/tweens/UIAlphaExtension.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

void UIAlphaExtension::SetAlpha(CanvasGroup& group, float alpha) { group.SetAlpha(alpha); }
void UIAlphaExtension::SetAlpha(Graphic& textOrImage, float alpha) { textOrImage.SetAlpha(alpha); }
