#include "superstars/hub/EnhanceInfo.h"

#include "items/tiles/SharedSpritesHolder.h"

EnhanceInfo::EnhanceInfo(InfoType type, std::string title, std::string body) : Type(type), Title(std::move(title)), Body(std::move(body))
{
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance()) IconSprite = sprites->GetSSEnhanceTypeIcon(int(type));
}
