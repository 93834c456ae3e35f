#include "ui/SharedSpritesHolder.h"
#include "engine/core/NotBuilt.h"
#include "engine/render/Sprite.h"

DESCRIBE(SharedSpritesHolder) {}

Ptr<Sprite> SharedSpritesHolder::GetClassGemSprite(int classIndex, std::string_view style)
{
    NOT_BUILT();
    return nullptr;
}
Ptr<Sprite> SharedSpritesHolder::GetWrestlerPortrait(std::string_view texture)
{
    NOT_BUILT();
    return nullptr;
}
void SharedSpritesHolder::LoadWrestlerPortrait_R33(std::string_view texture, const Ref<Image>& image) { NOT_BUILT(); }
