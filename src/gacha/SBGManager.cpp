#include "gacha/SBGManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(SBGManager) { SCENE("FrontEndScene"); }

std::string SBGManager::SelectedEventName() const
{
    NOT_BUILT();
    return {};
}
