#include "events/returning/TaskLinks.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "events/returning/RCSegmentData.h"
#include "social/DeepLinkManager.h"

static void GoToPresetBattle(const Ptr<RCData>& task)
{
    if (task->data.empty()) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    player.SelectedDifficulty = 0;
    player.ReactivationBattleData = task;
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.challenge_match/" + task->data);
}

void GoToTask(const Ptr<RCData>& task)
{
    using Type = ReactivationChallengeType;
    BottomMenuController& menu = *BottomMenuController::Instance();
    switch (task->cType) {
    case Type::PlayPresetBattle: return GoToPresetBattle(task);
    case Type::LevelUpSs:
    case Type::LevelUpSsMove:
    case Type::EnhanceOrEvolveSs:
    case Type::EquipTrainer: menu.OnClickButton(MenuType::Roster); return;
    case Type::CompleteRbeMilestone: return menu.OnClickRBEMenu();
    case Type::PlayBattle: menu.OnClickButton(MenuType::Career); return;
    case Type::ClaimDailyReward: DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.autoclaim"); return;
    }
}
