#include "app/home/HomeLeagueTriggerOffer.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/HomeOffers.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MiniTimer.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "events/league/PlayerLeagueData.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/SidebarLinkData.h"

DESCRIBE(HomeLeagueTriggerOffer)
{
    FIELDS(canvas, OfferImage)
    OPTIONAL_FIELDS(timer, vfxObject)
    BUTTONS(OnOfferClick)
}

void HomeLeagueTriggerOffer::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::CHECK_OFFER, Bind(this, &HomeLeagueTriggerOffer::OnCheckOffer));
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeLeagueTriggerOffer::OnShowHomeScreen));
    if (timer) timer->onTimerFinish = Bind(this, &HomeLeagueTriggerOffer::Hide);
    HomeOffers::SetVisible(canvas, false);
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
    if (!currentLeagueOffer || currentLeagueOffer->Stock() <= 0) return false;
    const List<Ptr<SidebarLinkData>> links = SidebarLinkDataManager::Instance().GetSidebarLinkDatas(currentLeagueOffer->ID);
    if (links.empty()) return false;
    currentSidebarLinkData = links[0];
    remainingTime = Preferences::GetInt("LEAGUE_UP_TIME") + currentLeagueOffer->OneTimeOfferDuration * 60 - TFUtils::EpochTime();
    hasOffer = remainingTime > 0;
    return hasOffer;
}

void HomeLeagueTriggerOffer::Show()
{
    if (std::exchange(isShown, true)) return;
    HomeOffers::SetVisible(canvas, true);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/SidebarLinks/" + currentSidebarLinkData->IconTexture, OfferImage);
    if (vfxObject) vfxObject->SetActive(true);
}

void HomeLeagueTriggerOffer::Hide()
{
    if (!std::exchange(isShown, false)) return;
    HomeOffers::SetVisible(canvas, false);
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
    if (currentLeagueOffer && currentSidebarLinkData) HomeOffers::OpenPurchase(currentSidebarLinkData);
}
