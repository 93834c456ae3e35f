#include "events/hubs/EventsGauntletBlitzSection.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "events/hubs/HubRules.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(EventsGauntletBlitzSection)
{
    FIELDS(gbItemPrefab)
    OPTIONAL_FIELDS(txtTourName)
}
DESCRIBE(EventsGauntletBlitzItem) {}

void EventsGauntletBlitzSection::Populate(const List<Ptr<FightCard>>& cards)
{
    Empty();
    if (HubRules::IsAnnounced(FeatureGating::LOBlitz))
        for (const Ptr<FightCard>& card : cards)
            if (CareerBlitzBase::GetGBRemainingNode(*card) >= 0) AddTile<EventsGauntletBlitzItem>(gbItemPrefab)->Populate(card);
    const std::string group = IsEmpty() ? "" : cards[0]->Data->GroupName;
    Switch(txtTourName, !group.empty());
    if (!group.empty()) Write(txtTourName, ZQXLocalization::Get(group));
    ShowIfFilled();
}

void EventsGauntletBlitzItem::SetLockPanel()
{
    ShowLeagueLock(!PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LOBlitz),
        PlayerLeagueManager::GetFeatureUnlockLevel(FeatureGating::LOBlitz));
}

bool EventsGauntletBlitzItem::TakeBadge()
{
    const bool isNew = HubRules::TakeBadge(HomeHubType::Events, fightCard->Chapter->ID);
    if (isNew && BossFightSection && BossFightSection->IsActiveItself())
        BadgingSystemManager_R48::Instance()->DispatchEventBadgeChanged(int(EventTarget::BossFight));
    return isNew;
}

void EventsGauntletBlitzItem::OnTap()
{
    if (!RefusesTap()) FightCardManager::Instance()->OpenFightCard(fightCard);
}
