#include "ui/stack/UIButtonBottomAction.h"

#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"

DESCRIBE(UIButtonBottomAction)
{
    FIELDS(normalIcon, pressDownIcon, image)
    OPTIONAL_FIELDS(downStateBg)
}

void UIButtonBottomAction::OnPointerDown(PointerEvent& event)
{
    if (!TakePointer(event)) return;
    if (image) image->SetSprite(pressDownIcon);
    Switch(downStateBg, true);
}

void UIButtonBottomAction::OnPointerUp(PointerEvent& event)
{
    UIButtonScale::OnPointerUp(event);
    if (image) image->SetSprite(normalIcon);
    Switch(downStateBg, false);
}
