#include "events/hubs/CareerVipController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/TourSelectController.h"
#include "core/ZQXLocalization.h"
#include "events/hubs/HubRules.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "store/vip/VipUltil_R25.h"

DESCRIBE(CareerVipController) { FIELDS(vipPrefab, blitzPrefab) }
DESCRIBE(CareerVipTourScript) {}
DESCRIBE(CareerGauntletBlitzScript) {}

void CareerVipController::Populate(const List<Ptr<ChapterData>>& books)
{
    Empty();
    for (const Ptr<ChapterData>& book : books) AddTile<CareerVipTourScript>(vipPrefab)->Populate(book);
    List<std::string> groups;
    for (const Ptr<FightCard>& card : HubRules::OpenCards(HomeHubType::Career)) {
        const std::string& group = card->Data->GroupID;
        if (!group.empty() && groups.Contains(group)) continue;
        groups.Add(group);
        AddTile<CareerGauntletBlitzScript>(blitzPrefab)->Populate(card);
    }
    ShowIfFilled();
}

// ---- Books

// It stays open to the tap: a popup tells what it takes.
void CareerVipTourScript::SetLockPanel()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    ShowLock(!player.isVIPActive() || player.vipLevel() < chapterData->VipReq(), ZQXLocalization::Get("!!R42_UNLOCK_WITH_SUB"));
}

bool CareerVipTourScript::HasBadge()
{
    HubRules::RememberTour(HomeHubType::Career, chapterData);
    return BadgingSystemManager_R48::Instance()->GetBadgeStateForBook(chapterData->BookID(), BadgeGroup::Career);
}

void CareerVipTourScript::OnTap()
{
    if (TourSelectController::MayEnter(*chapterData)) TourSelectController::OpenTours(cell, {.hub = HomeHubType::Career});
}

// ---- Fight cards

void CareerGauntletBlitzScript::SetLockPanel()
{
    ShowLock(!PlayerInfoScript::Player().isVIPActive(), ZQXLocalization::Get("!!R42_UNLOCK_WITH_SUB"));
}

bool CareerGauntletBlitzScript::TakeBadge() { return HubRules::TakeBadge(HomeHubType::Career, fightCard->Chapter->ID); }

void CareerGauntletBlitzScript::OnTap()
{
    if (VipUltil_R25::VerifyHasFunction(1)) FightCardManager::Instance()->OpenFightCard(fightCard);
}
