#include "gacha/SBGManager.h"

DESCRIBE(SBGManager)
{
    SCENE("FrontEndScene");
}
