#include "battle/preparation/PVEPrepScreenController.h"

DESCRIBE(PVEPrepScreenController)
{
    SCENE("FrontEndScene");
}
