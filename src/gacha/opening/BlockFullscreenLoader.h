#pragma once
#include "ui/stack/UILoader.h"

class FullscreenBlocker;

// Makes the blocker that covers the whole screen when it is first needed.
class BlockFullscreenLoader : public UILoader<BlockFullscreenLoader> {
    COMPONENT(BlockFullscreenLoader, Singleton<BlockFullscreenLoader>)
public:
    BlockFullscreenLoader() : UILoader("Prefabs/UI_FrontEnd_Blocker_Fullscreen") {}
    Ref<FullscreenBlocker> Controller();

private:
    Ref<FullscreenBlocker> _controller;
};
