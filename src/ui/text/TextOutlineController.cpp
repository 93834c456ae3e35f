#include "ui/text/TextOutlineController.h"

#include "engine/ui/MeshEffect.h"

DESCRIBE(TextOutlineController)
{
    FIELD(textOutline).Optional();
    FIELD(textShadow).Optional();
}

void TextOutlineController::UpdateShadowAndOutline(bool enableOutline, bool enableShadow)
{
    if (textOutline) textOutline->SetComponentEnabled(enableOutline);
    if (textShadow) textShadow->SetComponentEnabled(enableShadow);
}
