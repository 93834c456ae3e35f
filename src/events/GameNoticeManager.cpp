#include "events/GameNoticeManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(GameNoticeManager) {}

void GameNoticeManager::ProcessMonthlyCalendarNotices() { NOT_BUILT(); }
void GameNoticeManager::ShowPlayerRankUpPopup() { NOT_BUILT(); }
