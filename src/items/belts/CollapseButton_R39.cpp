#include "items/belts/CollapseButton_R39.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

DESCRIBE(CollapseButton_R39) { FIELDS(plusSprite, minusSprite, imgButton) }

void CollapseButton_R39::UpdateButtonUi(bool isHidden) { imgButton->SetSprite(isHidden ? plusSprite : minusSprite); }
