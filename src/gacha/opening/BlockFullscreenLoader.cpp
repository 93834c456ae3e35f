#include "gacha/opening/BlockFullscreenLoader.h"

#include "core/OptionalFields.h"
#include "gacha/opening/FullscreenBlocker.h"

DESCRIBE(BlockFullscreenLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<FullscreenBlocker> BlockFullscreenLoader::Controller()
{
    Load(_controller);
    return _controller;
}
