#include "factions/members/FactionPlayerProfileController.h"

#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/EngineUtils.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Text.h"

DESCRIBE(FactionPlayerProfileController) { FIELDS(playerName, rank, league, superstars, talent) }

void FactionPlayerProfileController::OnProfileTabOpen(const Ptr<AllianceUserData>&, const Ptr<AllianceData>&, bool, const std::string&)
{
    NOT_BUILT(); // all that only the server knows: faction, campaign and versus
    playerName->SetText(Text::Literal(PlayerInfoScript::Player().Name));
    rank->SetText(PlayerInfoScript::Player().GetRankLevelText());
    league->SetText(NumberText(PlayerInfoScript::League().CurrentLeagueLevel()));
    superstars->SetText(NumberText(PlayerInfoScript::Resources().Wrestlers.Count()));
    talent->SetText(EngineUtils::FormatTruncateLargeNum(double(PlayerInfoScript::Resources().GetTotalTalentOfAllWrestlers())));
}

void FactionPlayerProfileController::OpenPlayerProfile(const std::string& userId, const Ptr<AllianceData>&, bool, Callback<> failed)
{
    if (userId == PlayerInfoScript::Player().ID) return void(BottomMenuController::OpenScreen("frontEnd_player_profile_r34"));
    NOT_BUILT();
    failed();
}

void FactionPlayerProfileController::OnFocusR34() { NOT_BUILT(); }
void FactionPlayerProfileController::OnLostFocusR34() { NOT_BUILT(); }
