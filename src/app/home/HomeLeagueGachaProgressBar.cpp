#include "app/home/HomeLeagueGachaProgressBar.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"

DESCRIBE(HomeLeagueGachaProgressBar) {}

void HomeLeagueGachaProgressBar::Populate() { playerLaurelManger = PlayerInfoScript::League().LaurelRewardManager(); }
