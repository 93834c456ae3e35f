#include "app/startup/TemplateLoaders.h"

// All of them stand on objects that last: the ring and the sounds are needed in every scene.
#define LOADER(Loader) \
    DESCRIBE(Loader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }
LOADER(LoadingAnimPanelLoader)
LOADER(LoadingProgressUILoader)
LOADER(UIServerWaitR33Loader)
LOADER(GVXLogoPanelLoader)
