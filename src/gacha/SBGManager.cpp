#include "gacha/SBGManager.h"
#include "engine/core/NotBuilt.h"
#include "gacha/BoxGachaRequests.h"

DESCRIBE(SBGManager) { SCENE("FrontEndScene"); }

UnsentRequest SBGManager::GetActiveSBG(MessageCallback callback) { return Multiplayer::SBGGetActiveEvents(std::move(callback)); }

std::string SBGManager::SelectedEventName() const
{
    NOT_BUILT();
    return {};
}

void SBGManager::SBGGetBoxDetails(const std::string&) { NOT_BUILT(); }
