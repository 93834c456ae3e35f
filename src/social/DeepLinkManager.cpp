#include "social/DeepLinkManager.h"
#include "app/home/BottomMenuController.h"
#include "campaign/ChapterData.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(DeepLinkManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void DeepLinkManager::HandleOnDeepLinkRequested(const std::string& uri, bool shade)
{
    NOT_BUILT();
    BottomMenuController::TellComingSoon();
}

void DeepLinkManager::StartDeepLinkJump(bool shade) { NOT_BUILT(); }
void DeepLinkManager::ClearTransition() { NOT_BUILT(); }
bool DeepLinkManager::IsDeepLinkOpeningPVE()
{
    NOT_BUILT();
    return false;
}
void DeepLinkManager::JumpToPvPTournament(const std::string& tournamentId) { NOT_BUILT(); }
void DeepLinkManager::SetFactionBossDeeplinkData(const std::string& roomId, const std::string& type) { NOT_BUILT(); }
void DeepLinkManager::JumpToPvEChapter(const Ptr<ChapterData>&, const std::string&, int, bool)
{
    NOT_BUILT();
    if (BottomMenuController::HasInstance()) BottomMenuController::TellComingSoon();
}
void DeepLinkManager::StartMenuTransition(MenuType, bool) { NOT_BUILT(); }
