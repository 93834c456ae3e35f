#include "battle/session/LKGame_R50.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/SpecialMatchTypeMethods.h"
#include "campaign/QuestData.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Reset.h"

static const OnReload s_reset([] { LKGame_R50::tutorialPause = false; });

DESCRIBE(LKGame_R50) { SCENE("BattleScene_R50"); }

void LKGame_R50::OnCreated()
{
    Singleton::OnCreated();
    if (BattleScoreManager::HasInstance()) BattleScoreManager::Instance()->BeginBattle();
}

Ptr<PlayerState> LKGame_R50::InRing(PlayerType side)
{
    return HasInstance() && size_t(side) < Instance()->Players.size() ? Instance()->Players[size_t(side)] : nullptr;
}

int LKGame_R50::GetOpponentWrestlerCount() { return SpecialMatchTypeMethods::GetOpponentCount(GetSpecialMatchType()); }

SpecialMatchType LKGame_R50::GetSpecialMatchType()
{
    const Ptr<QuestData> quest = PlayerInfoScript::HasInstance() ? PlayerInfoScript::State().CurrentActiveQuest : nullptr;
    return quest ? quest->MatchType() : SpecialMatchType::None;
}

bool LKGame_R50::CanAcceptUserInput(bool ignoreAbility, bool checkGems, bool ignoreDisableUserInput)
{
    NOT_BUILT();
    return false;
}
void LKGame_R50::UnloadWrestlers() { NOT_BUILT(); }
