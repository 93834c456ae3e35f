#include "ui/UIManager.h"

DESCRIBE(UIManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}
