#include "ui/StaticODLSpriteLoader.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/ui/Image.h"

DESCRIBE(StaticODLSpriteLoader) { FIELDS(image, pathODL) }
void StaticODLSpriteLoader::OnFirstFrame() { ZQXResourceManager::LoadOnDemandLooseTextureToImage(pathODL, image); }
