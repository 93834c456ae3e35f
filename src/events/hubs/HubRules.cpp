#include "events/hubs/HubRules.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "campaign/PVEUtils_R46.h"
#include "events/hubs/EventEngagementCapping_R46.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/VersusTourneyItemData.h"
#include "store/vip/PlayerSubscriptions.h"

static constexpr int kDifficulties = 3;

bool HubRules::IsAnnounced(int league)
{
    return PlayerInfoScript::League().CurrentLeagueLevel() + PlayerLeagueConfigDataManager::Instance().LvlBeforeUnlock >= league;
}
bool HubRules::IsAnnounced(FeatureGating feature) { return IsAnnounced(PlayerLeagueManager::GetFeatureUnlockLevel(feature)); }

List<Ptr<FightCard>> HubRules::OpenCards(HomeHubType hub)
{
    const Ref<FightCardManager> cards = FightCardManager::Instance();
    return cards ? cards->GetCurrentFightCards(hub) : List<Ptr<FightCard>>();
}

FeatureGating HubRules::ShowdownOf(HomeHubType hub)
{
    return hub == HomeHubType::Career ? FeatureGating::DailyShowdown : FeatureGating::LOShowdown;
}
BadgeGroup HubRules::BadgesOf(HomeHubType hub) { return hub == HomeHubType::Career ? BadgeGroup::Career : BadgeGroup::Event; }

bool HubRules::IsOfLeague(const Book_R46& book)
{
    const List<int>& leagues = book.Segmentation.LeagueList;
    return leagues.empty() || leagues.Contains(PlayerInfoScript::League().CurrentLeagueLevel());
}
bool HubRules::NeedsVip(const Book_R46& book) { return book.Segmentation.VIP && !PlayerInfoScript::Player().isVIPActive(); }

bool HubRules::TakeBadge(HomeHubType hub, std::string_view key)
{
    if (!BadgingSystemManager_R48::HasInstance()) return false;
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    const bool isNew = badges.GetBadgeState(BadgesOf(hub), key);
    if (isNew) badges.SetBadgeState(BadgesOf(hub), key, false);
    return isNew;
}

static bool IsReached(const Ptr<ChapterData>& tour, int difficulty)
{
    return PlayerInfoScript::Progress().IsChapterUnlocked(difficulty, tour);
}

// Who may enter a book of the server, the server says.
void HubRules::RememberTour(HomeHubType hub, const Ptr<ChapterData>& tour, std::string_view book)
{
    std::string group; // the subscription that it takes
    if (!BadgingSystemManager_R48::HasInstance() || !PlayerInfoScript::Subscriptions().CanAccessLTTour(group, tour->BookID())) return;
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        if ((!book.empty() || tour->IsUnlocked(difficulty)) && IsReached(tour, difficulty))
            BadgingSystemManager_R48::Instance()->AddNewBadgeStateForUnlockedChapter(tour, BadgesOf(hub), difficulty, book);
}

void HubRules::RememberDaily(const Ptr<ChapterData>& tour)
{
    if (!BadgingSystemManager_R48::HasInstance()) return;
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        if (tour->IsUnlocked(difficulty) && IsReached(tour, difficulty))
            BadgingSystemManager_R48::Instance()->AddNewBadgeStateForDailyChapter(tour, difficulty);
}

static void RememberShowdowns(HomeHubType hub)
{
    if (!BadgingSystemManager_R48::HasInstance() || !PlayerInfoScript::League().IsFeatureUnlocked(HubRules::ShowdownOf(hub))) return;
    const VersusTagType tag = hub == HomeHubType::Career ? VersusTagType::Daily : VersusTagType::LO;
    for (const Ptr<VersusTourneyItemData>& showdown : VersusTourneyDataManager_R36::Instance().GetVisibleTournaments(tag))
        if (showdown->IsActive())
            BadgingSystemManager_R48::Instance()->AddNewBadgeState(HubRules::BadgesOf(hub), showdown->GetBadgeResetID());
}

void HubRules::RememberNews()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const int vip = player.isVIPActive() ? player.vipLevel() : 0;
    for (const HomeHubType hub : {HomeHubType::Career, HomeHubType::Events}) {
        for (const Ptr<ChapterData>& tour : ChapterDataManager::Instance().GetActiveLTEEvents(true, hub)) {
            if (hub == HomeHubType::Career && tour->VipReq() < 1) RememberDaily(tour);
            else if (tour->VipReq() <= vip) RememberTour(hub, tour);
        }
        RememberShowdowns(hub);
    }
    for (const Ptr<Book_R46>& book : PVEUtils_R46::GetActiveBook())
        if (const Ptr<ChapterData> tour = EventEngagementCappingTourScript_R46::TourOf(*book))
            if (!book->IsWebGrandTour && book->Segmentation.IncludesPlayer()) RememberTour(HomeHubType::Events, tour, book->ID);
}

void HubRules::MarkTourSeen(HomeHubType hub, const Ptr<ChapterData>& tour)
{
    if (!BadgingSystemManager_R48::HasInstance()) return;
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        BadgingSystemManager_R48::Instance()->SetBadgeState(
            BadgesOf(hub), BadgingSystemManager_R48::GetChapterBadgeID(tour->ID, difficulty), false, /*requireHaveKeyData=*/true);
}
