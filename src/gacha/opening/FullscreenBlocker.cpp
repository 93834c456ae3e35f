#include "gacha/opening/FullscreenBlocker.h"

#include "engine/ui/Canvas.h"
#include "gacha/opening/BlockFullscreenLoader.h"
#include "ui/TemplateParts.h"

DESCRIBE(FullscreenBlocker) { FIELDS(mRoot, thisCanvas) }

Ref<FullscreenBlocker> FullscreenBlocker::Instance()
{
    const Ref<BlockFullscreenLoader>& loader = BlockFullscreenLoader::Instance();
    return loader ? loader->Controller() : nullptr;
}

void FullscreenBlocker::SetActive(bool active) { Switch(mRoot, active); }
