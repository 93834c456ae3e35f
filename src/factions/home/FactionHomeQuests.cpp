// FactionHomeController_r47: the quests below the outings.
#include "engine/system/Clock.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/quests/GroupFactionQuestController.h"
#include "factions/quests/GroupFactionQuestData.h"
#include "factions/quests/SoloFactionQuestController_r47.h"

void FactionHomeController_r47::PopulateFactionSoloQuest()
{
    soloFactionQuest->homeController_R47 = this;
    soloFactionQuest->Populate();
}
void FactionHomeController_r47::PopulateQuests()
{
    PopulateFactionSoloQuest();
    groupFactionQuestController->Populate();
}

// The popup that asks has to close first.
Routine FactionHomeController_r47::ShowWhere(GroupFactionQuestType work)
{
    constexpr float kLongestWait = 3;
    for (const double end = Clock::Real() + kLongestWait; !IsOnTop() && Clock::Real() < end;) co_await NextFrame();
    switch (work) {
    case GroupFactionQuestType::CollectSoloQuestStar: FocusOnSoloQuest(); break;
    case GroupFactionQuestType::SpendFactionCurrency: OnClickShop(); break;
    case GroupFactionQuestType::ExpeditionComplete: FocusOnExpedition(); break;
    case GroupFactionQuestType::HealMembers: OnClickChat(); break;
    default: break;
    }
}
void FactionHomeController_r47::GoToWork(GroupFactionQuestType work) { StartRoutine(ShowWhere(work)); }
