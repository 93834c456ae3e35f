#include "superstars/hub/EnhanceInfoTileController.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(EnhanceInfoTileController) { FIELDS(mIcon, mTitle, mDescription) }

void EnhanceInfoTileController::Populate(const Ptr<Sprite>& icon, const std::string& title, const std::string& body)
{
    Switch(mIcon, bool(icon));
    if (icon) mIcon->SetSprite(icon);
    Write(mTitle, title);
    Write(mDescription, body);
}
