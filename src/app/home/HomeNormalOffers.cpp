#include "app/home/HomeNormalOffers.h"

#include "app/home/HomeOffers.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MainMenuController.h"
#include "app/home/NormalOffersTile.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/ScrollView.h"
#include "events/league/PlayerLeagueData.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/SidebarLinkData.h"
#include "store/screen/HomeOfferBox.h"
#include "tutorial/TutorialController.h"

DESCRIBE(HomeNormalOffers)
{
    FIELDS(canvas)
    OPTIONAL_FIELDS(objOffersContainer, offersTemplate, objArrowUp, objArrowDown, objArrow, objScrollView, intervalTime)
    BUTTONS(OnClickNormalOffer)
}

int HomeNormalOffers::CompareSortItems(const Ptr<SidebarLinkData>& a, const Ptr<SidebarLinkData>& b)
{
    if (a->Priority == b->Priority) return 0;
    return a->Priority > b->Priority ? -1 : 1;
}

void HomeNormalOffers::UpdateSideBarOfferData()
{
    SidebarLinkDataManager& table = SidebarLinkDataManager::Instance();
    const Ptr<SCSUserAttributes> segment =
        SpindleSessionManager::HasInstance() ? SpindleSessionManager::Instance()->SCSUserAttributes : nullptr;
    const bool isBack = TutorialController::HasInstance() && TutorialController::Instance()->IsBlockComplete("Reactivation_Challenge");
    normalOffers.clear();
    // Home3 holds the offer for players who have come back, Home2 all others.
    for (SidebarLinkLocation location : {SidebarLinkLocation::Home3, SidebarLinkLocation::Home2})
        for (const Ptr<SidebarLinkData>& link : table.GetActiveLinks(location, SidebarLinkType::Offer)) {
            const bool isReactivation = isBack && segment && link->OfferId == segment->ReactivationOfferID;
            const bool belongsHere = isReactivation == (location == SidebarLinkLocation::Home3);
            const Ptr<OffersData> offer = link->GetOffer();
            const bool isSoldOut = offer && offer->Stock() == 0;
            if (belongsHere && !isSoldOut && !OTOffers.Contains(link->OfferId)) normalOffers.Add(link);
        }
    StableSort(normalOffers, &HomeNormalOffers::IsMoreImportant);
}

void HomeNormalOffers::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeNormalOffers::OnShowHomeScreen));
    for (const Ptr<PlayerLeagueData>& league : PlayerLeagueDataManager::Instance().GetDatabase()) OTOffers.Add(league->OneTimeOfferID);
    OfferUpdateCoroutine = StartRoutine(UpdateOffers());
    IsNewPlayGame = true;
    OfferUpdateArrow = StartRoutine(UpdateArrow());
}

void HomeNormalOffers::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeNormalOffers::OnShowHomeScreen));
}

void HomeNormalOffers::OnShowHomeScreen(const Any& shown)
{
    OfferUpdateCoroutine.Stop();
    if (!shown.Get<bool>()) return;
    OfferUpdateArrow.Stop();
    OfferUpdateCoroutine = StartRoutine(UpdateOffers());
    OfferUpdateArrow = StartRoutine(UpdateArrow());
}

Routine HomeNormalOffers::UpdateOffers()
{
    for (;; co_await Seconds(intervalTime)) {
        UpdateSideBarOfferData();
        HomeOffers::SetVisible(canvas, !normalOffers.empty());
        if (!normalOffers.empty() && objArrow && objScrollView && objOffersContainer) RefreshTiles();
    }
}

void HomeNormalOffers::RefreshTiles()
{
    constexpr int kScrollsFrom = 5, kDefaultMost = 10;
    const int most = MiscParams::Instance().MaxOffersInHome > 0 ? MiscParams::Instance().MaxOffersInHome : kDefaultMost;
    if (normalOffers.Count() != offersNotShow || objOffersContainer->ChildCount() == 0) {
        EngineExtensions::DestroyAllChildren(*objOffersContainer);
        offersNotShow = normalOffers.Count();
        const Ptr<SidebarLinkData> large = FindFirst<HomeOfferBox>() ? HomeOfferBox::FindBestOffer() : nullptr;
        for (int i = 0; i < std::min(most, normalOffers.Count()); ++i) {
            if (normalOffers[size_t(i)] == large) continue; // it has the large box already
            const Ref<SceneObject> tile = Instantiate(offersTemplate, objOffersContainer);
            tile->SetActive(true);
            tile->GetComponent<NormalOffersTile>()->Populate(normalOffers[size_t(i)]);
        }
    }
    const bool scrolls = objOffersContainer->ChildCount() >= kScrollsFrom;
    objArrow->SetActive(scrolls);
    if (!scrolls) objScrollView->SetVerticalPosition(0.95f);
    objScrollView->SetComponentEnabled(scrolls);
    if (!std::exchange(IsNewPlayGame, false)) return;
    PlayerInfoScript::State().UponLoginTriggerPoint = 0;
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->UpdateTriggerPointOffers();
}

Routine HomeNormalOffers::UpdateArrow()
{
    for (;; co_await Seconds(1)) {
        if (!objScrollView || !objArrowUp || !objArrowDown) continue;
        const float position = objScrollView->GetVerticalPosition();
        objArrowDown->SetActive(position > 0.05f);
        objArrowUp->SetActive(position < 0.95f);
    }
}

void HomeNormalOffers::OnClickNormalOffer()
{
    if (!normalOffers.empty()) HomeOffers::OpenPurchase(normalOffers[0]);
}
