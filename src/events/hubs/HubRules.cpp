#include "events/hubs/HubRules.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "pvp/FightCard.h"
#include "pvp/FightCardManager.h"
#include "ui/stack/UIScreen.h"
#include "ui/stack/UITemplates.h"

static constexpr int kDifficulties = 3;

bool HubRules::IsAnnounced(int league)
{
    return PlayerInfoScript::League().CurrentLeagueLevel() + PlayerLeagueConfigDataManager::Instance().LvlBeforeUnlock >= league;
}
bool HubRules::IsAnnounced(FeatureGating feature) { return IsAnnounced(PlayerLeagueManager::GetFeatureUnlockLevel(feature)); }

List<Ptr<FightCard>> HubRules::OpenCards(HomeHubType hub)
{
    const Ref<FightCardManager> cards = FightCardManager::Instance();
    const bool hasScreen = bool(UITemplates::GetPrefabComponent<UIScreen>("frontEnd_fight_card_hub"));
    return cards && hasScreen ? cards->GetCurrentFightCards(hub) : List<Ptr<FightCard>>();
}

FeatureGating HubRules::ShowdownOf(HomeHubType hub)
{
    return hub == HomeHubType::Career ? FeatureGating::DailyShowdown : FeatureGating::LOShowdown;
}
BadgeGroup HubRules::BadgesOf(HomeHubType hub) { return hub == HomeHubType::Career ? BadgeGroup::Career : BadgeGroup::Event; }

bool HubRules::TakeBadge(HomeHubType hub, std::string_view key)
{
    if (!BadgingSystemManager_R48::HasInstance()) return false;
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    const bool isNew = badges.GetBadgeState(BadgesOf(hub), key);
    if (isNew) badges.SetBadgeState(BadgesOf(hub), key, false);
    return isNew;
}

void HubRules::RememberTour(HomeHubType hub, const Ptr<ChapterData>& tour, std::string_view book)
{
    if (!BadgingSystemManager_R48::HasInstance()) return;
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        if (tour->IsUnlocked(difficulty) && PlayerInfoScript::Progress().IsChapterUnlocked(difficulty, tour))
            BadgingSystemManager_R48::Instance()->AddNewBadgeStateForUnlockedChapter(tour, BadgesOf(hub), difficulty, book);
}

void HubRules::MarkTourSeen(HomeHubType hub, const Ptr<ChapterData>& tour)
{
    if (!BadgingSystemManager_R48::HasInstance()) return;
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        BadgingSystemManager_R48::Instance()->SetBadgeState(
            BadgesOf(hub), BadgingSystemManager_R48::GetChapterBadgeID(tour->ID, difficulty), false, /*requireHaveKeyData=*/true);
}
