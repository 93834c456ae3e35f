#include "ui/SharedSpritesHolder.h"
#include "engine/core/NotBuilt.h"
#include "engine/render/Sprite.h"

DESCRIBE(SharedSpritesHolder) {}

Ptr<Sprite> SharedSpritesHolder::GetClassGemSprite(int classIndex, std::string_view style)
{
    NOT_BUILT();
    return nullptr;
}
