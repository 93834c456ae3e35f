#include "gacha/opening/BlockFullscreenLoader.h"

#include "gacha/opening/FullscreenBlocker.h"

DESCRIBE(BlockFullscreenLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}

Ref<FullscreenBlocker> BlockFullscreenLoader::Controller()
{
    Load(_controller);
    return _controller;
}
