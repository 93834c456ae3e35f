#include "social/DeepLinkManager.h"
#include "app/home/BottomMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/map/NextQuest.h"
#include "campaign/MapCylinderController.h"
#include "campaign/QuestData.h"
#include "engine/core/NotBuilt.h"
#include "ui/stack/UIManager.h"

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
// There is no map yet on which the quest could be chosen, so its preparation opens at once. After a battle the player stays at
// home, unless he wants to try again.
void DeepLinkManager::JumpToPvEChapter(const Ptr<ChapterData>& chapter, const std::string& questId, int difficulty, bool openPreparation)
{
    const bool isBack = std::exchange(MapCylinderController::QuestMapDirectJumpInProcess, false);
    if (isBack && !openPreparation) return;
    if (difficulty < 0) difficulty = PlayerInfoScript::Player().GameDifficulty;
    const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty(questId, difficulty);
    if (!quest) return;
    GameStateData& state = PlayerInfoScript::State();
    state.SetActiveQuest(quest, chapter);
    const Ptr<QuestData> next = GetNextQuest(quest);
    state.NextQuests = next ? List<Ptr<QuestData>>{next} : List<Ptr<QuestData>>();
    PlayerInfoScript::Instance()->UpdateOpponentWrestler();
    UIManager::Instance()->QueuePush("frontEnd_event", New<ScreenInfo>(ScreenInfo{{"isPVE", true}}));
}
void DeepLinkManager::StartMenuTransition(MenuType, bool) { NOT_BUILT(); }
