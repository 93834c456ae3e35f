#include "ui/text/TextOutlineController.h"

#include "core/OptionalFields.h"
#include "engine/ui/MeshEffect.h"

DESCRIBE(TextOutlineController) { OPTIONAL_FIELDS(textOutline, textShadow) }

void TextOutlineController::UpdateShadowAndOutline(bool enableOutline, bool enableShadow)
{
    if (textOutline) textOutline->SetComponentEnabled(enableOutline);
    if (textShadow) textShadow->SetComponentEnabled(enableShadow);
}
