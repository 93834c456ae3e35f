#include "items/belts/ButtonSpriteController_R39.h"

#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(ButtonSpriteController_R39)
{
    FIELDS(buttonImage)
    OPTIONAL_FIELDS(enableSprite, disableSprite, buttonLable, enableColor, disableColor)
}

void ButtonSpriteController_R39::UpdateButtonSprite(bool enabled, bool interactable)
{
    if (const Ptr<Sprite>& sprite = enabled ? enableSprite : disableSprite; buttonImage && sprite) buttonImage->SetSprite(sprite);
    if (buttonLable) buttonLable->SetColor(enabled ? enableColor : disableColor);
}
