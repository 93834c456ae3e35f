#include "app/home/HomeNormalOffers.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MainMenuController.h"
#include "app/home/MiniTimer.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/PlayerLeagueData.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "data/SCSUserAttributes.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "store/OffersDataManager.h"
#include "store/SidebarLinkData.h"
#include "store/StoreConfirmModals.h"
#include "store/StoreMain.h"
#include "tutorial/TutorialController.h"
#include "ui/ScreenInfo.h"

DESCRIBE(HomeNormalOffers)
{
    FIELDS(canvas, intervalTime)
    OPTIONAL_FIELDS(objOffersContainer, offersTemplate, objArrowUp, objArrowDown, objArrow, objScrollView)
    BUTTONS(OnClickNormalOffer)
}
DESCRIBE(NormalOffersTile)
{
    FIELDS(icon, label, timer)
    BUTTONS(OnClick)
}
DESCRIBE(HomeOffers)
{
    FIELDS(OfferParentObject)
    OPTIONAL_FIELDS(LeagueUpOfferObj)
}
DESCRIBE(HomeLeagueTriggerOffer)
{
    FIELDS(canvas, OfferImage)
    OPTIONAL_FIELDS(timer, vfxObject)
    BUTTONS(OnOfferClick)
}
DESCRIBE(HomeLeagueGachaProgressBar) {}

static void SetVisible(const Ref<CanvasGroup>& group, bool visible)
{
    group->SetAlpha(visible ? 1 : 0);
    group->SetInteractable(visible);
    group->SetCatchesTouches(visible);
}

static void OpenPurchase(const Ptr<SidebarLinkData>& link)
{
    if (StoreConfirmModals::Instance())
        StoreConfirmModals::Instance()->Show(&StoreMain::OfferConfirmModalCallback, link->GetOffer(), link->iapProduct);
}

// ---- Which offers there are

int HomeNormalOffers::CompareSortItems(const Ptr<SidebarLinkData>& a, const Ptr<SidebarLinkData>& b)
{
    return a->Priority > b->Priority ? -1 : a->Priority < b->Priority ? 1 : 0;
}

void HomeNormalOffers::UpdateSideBarOfferData()
{
    SidebarLinkDataManager& table = SidebarLinkDataManager::Instance();
    const Ptr<SCSUserAttributes> segment =
        SpindleSessionManager::HasInstance() ? SpindleSessionManager::Instance()->SCSUserAttributes : nullptr;
    const bool isBack = TutorialController::HasInstance() && TutorialController::Instance()->IsBlockComplete("Reactivation_Challenge");
    normalOffers.clear();
    // The offer for players who have come back stands in one of two places.
    for (SidebarLinkLocation location : {SidebarLinkLocation::Home3, SidebarLinkLocation::Home2})
        for (const Ptr<SidebarLinkData>& link : table.GetActiveLinks(location, SidebarLinkType::Offer)) {
            const bool isReactivation = isBack && segment && link->OfferId == segment->ReactivationOfferID;
            const Ptr<OffersData> offer = link->GetOffer();
            if (isReactivation != (location == SidebarLinkLocation::Home3) || OTOffers.Contains(link->OfferId) ||
                (offer && offer->Stock == 0))
                continue;
            normalOffers.Add(link);
        }
    StableSort(normalOffers, &HomeNormalOffers::IsMoreImportant);
}

// ---- The strip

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
        SetVisible(canvas, !normalOffers.empty());
        if (!normalOffers.empty() && objArrow && objScrollView && objOffersContainer) RefreshTiles();
    }
}

void HomeNormalOffers::RefreshTiles()
{
    constexpr int kScrollsFrom = 5;
    const int most = MiscParams::Instance().MaxOffersInHome > 0 ? MiscParams::Instance().MaxOffersInHome : 10;
    if (normalOffers.Count() != offersNotShow || objOffersContainer->ChildCount() == 0) {
        EngineExtensions::DestroyAllChildren(*objOffersContainer);
        offersNotShow = normalOffers.Count();
        for (int i = 0; i < std::min(most, normalOffers.Count()); ++i) {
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
    if (!normalOffers.empty()) OpenPurchase(normalOffers[0]);
}

// ---- One tile

void NormalOffersTile::Populate(const Ptr<SidebarLinkData>& link)
{
    m_link = link;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/SidebarLinks/" + link->IconTexture, icon);
    label->SetText(ZQXLocalization::Get(link->DisplayName));
    timer->GetObject().SetActive(link->ShowTimer);
    if (link->ShowTimer) timer->StartCountDown(link->GetSecondsLeft());
}

void NormalOffersTile::OnClick()
{
    if (!m_link || (TutorialController::HasInstance() && TutorialController::Instance()->IsAnyTutorialActive())) return;
    PlayerInfoScript::State().TrackScreenTriggerPoint.Set(m_link->OfferId, "Home");
    BottomMenuController::OpenScreen("frontEnd_offers_home_screen_r53",
        New<ScreenInfo>(ScreenInfo{{"currentOffer", m_link}, {"previous_screen_id", std::string("Pop_Offers")},
            {"previous_screen_name", std::string("PopupOffers_Home")}, {"previous_screen_category", std::string("offers")},
            {"trigger_point", std::string("manual")}}));
}

// ---- Their place

void HomeOffers::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeOffers::OnShowHomeScreen));
    offerCanvas = OfferParentObject->GetComponent<CanvasGroup>();
}
void HomeOffers::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeOffers::OnShowHomeScreen));
}
void HomeOffers::OnShowHomeScreen(const Any& shown)
{
    if (offerCanvas) SetVisible(offerCanvas, shown.Get<bool>());
    else OfferParentObject->SetActive(shown.Get<bool>());
}

// ---- The offer of a new league

void HomeLeagueTriggerOffer::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::CHECK_OFFER, Bind(this, &HomeLeagueTriggerOffer::OnCheckOffer));
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeLeagueTriggerOffer::OnShowHomeScreen));
    if (timer) timer->onTimerFinish = Bind(this, &HomeLeagueTriggerOffer::Hide);
    SetVisible(canvas, false);
}

void HomeLeagueTriggerOffer::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::CHECK_OFFER, Bind(this, &HomeLeagueTriggerOffer::OnCheckOffer));
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeLeagueTriggerOffer::OnShowHomeScreen));
}

bool HomeLeagueTriggerOffer::SetupCurrentOfferData()
{
    hasOffer = false;
    const Ptr<PlayerLeague>& league = PlayerInfoScript::League().currentPlayerLeague;
    currentLeagueOffer = league && league->Form ? league->Form->GetLeagueUpOnetimeOffer() : nullptr;
    if (!currentLeagueOffer || currentLeagueOffer->Stock <= 0) return false;
    const List<Ptr<SidebarLinkData>> links = SidebarLinkDataManager::Instance().GetSidebarLinkDatas(currentLeagueOffer->ID);
    if (links.empty()) return false;
    currentSidebarLinkData = links[0];
    remainingTime = Preferences::GetInt("LEAGUE_UP_TIME") + currentLeagueOffer->OneTimeOfferDuration * 60 - TFUtils::EpochTime();
    return hasOffer = remainingTime > 0;
}

void HomeLeagueTriggerOffer::Show()
{
    if (std::exchange(isShown, true)) return;
    SetVisible(canvas, true);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/SidebarLinks/" + currentSidebarLinkData->IconTexture, OfferImage);
    if (vfxObject) vfxObject->SetActive(true);
}

void HomeLeagueTriggerOffer::Hide()
{
    if (!std::exchange(isShown, false)) return;
    SetVisible(canvas, false);
    if (vfxObject) vfxObject->SetActive(false);
}

void HomeLeagueTriggerOffer::UpdateTimer()
{
    if (timer && hasOffer) timer->StartCountDown(remainingTime);
}

void HomeLeagueTriggerOffer::OnShowHomeScreen(const Any& shown)
{
    isOnHome = shown.Get<bool>();
    if (!isOnHome || !SetupCurrentOfferData()) return Hide();
    Show();
    UpdateTimer();
}

void HomeLeagueTriggerOffer::OnCheckOffer(const Any&)
{
    if (!isOnHome || !SetupCurrentOfferData()) return;
    Show();
    UpdateTimer();
}

void HomeLeagueTriggerOffer::OnOfferClick()
{
    if (currentLeagueOffer && currentSidebarLinkData) OpenPurchase(currentSidebarLinkData);
}

void HomeLeagueGachaProgressBar::Populate() { playerLaurelManger = PlayerInfoScript::League().LaurelRewardManager(); }
