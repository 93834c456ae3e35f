#include "store/tiles/StoreAdTiles.h"

#include "analytics/LKAdsManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/home/MainMenuController.h"
#include "app/profile/SegmentRequests.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "store/tiles/AdButton.h"
#include "ui/popups/Tell.h"

DESCRIBE(StoreAdTile) { BUTTONS(TileClicked) }
DESCRIBE(StoreVideoTile) {}
DESCRIBE(StoreCompleteOfferTile) {}

static constexpr const char *kLoading = "ads_init", *kPlace = "store";
static LKAdsManager& Ads() { return *LKAdsManager::Instance(); }
static void StopMusic()
{
    if (const Ref<ZQXMusicController> music = ZQXMusicController::Instance()) music->StopMusic();
}

void StoreAdTile::Setup(OnProcess process, int index) { StoreTile::Setup(std::move(process), index); }
void StoreAdTile::EnableButton(bool enabled) { AdButton::EnableButton(*this, enabled); }

// ---- Films

void StoreVideoTile::Setup(OnProcess process, int index)
{
    StoreAdTile::Setup(std::move(process), index);
    Ads().LoadRewardedVideo(LKAdsPlacementType::Store, kLoading);
    UpdateVideoButton();
}

void StoreVideoTile::UpdateVideoButton()
{
    const bool isThere = Ads().isVideoLoaded();
    EnableButton(isThere);
    if (!isThere && MainMenuController::HasInstance()) MainMenuController::Instance()->StartAdvertLoadRetryCoroutine(nullptr);
}

void StoreVideoTile::OnFrame()
{
    constexpr double kInterval = 1;
    if (Clock::Real() < m_nextLook) return;
    m_nextLook = Clock::Real() + kInterval;
    UpdateVideoButton();
}

void StoreVideoTile::TileClicked()
{
    const auto onLimits = [](StoreVideoTile& self, bool success, const Value&) {
        if (!success || Ads().isRewardAdsEnable) return self.ShowRewardVideoAds();
        Tell("!!STORE_ADS_VIDEO_ERROR_TITLE", "!!STORE_ADS_VIDEO_ERROR_BODY");
    };
    Multiplayer::GetAdsLimitData(Bind(this, onLimits))->AlsoIfLost()->Execute();
}

void StoreVideoTile::ShowRewardVideoAds()
{
    Ads().OnAdvertShowing += Bind(this, &StoreVideoTile::AdvertShowingTriggered);
    Ads().ShowRewardedVideo(LKAdsPlacementType::Store, kPlace);
    StopMusic();
}

void StoreVideoTile::AdvertShowingTriggered(bool isShowing)
{
    if (isShowing) return;
    Ads().OnAdvertShowing -= Bind(this, &StoreVideoTile::AdvertShowingTriggered);
    Ads().LoadRewardedVideo(LKAdsPlacementType::Store, kLoading);
}

void StoreVideoTile::OnDestroyed()
{
    if (LKAdsManager::HasInstance()) Ads().OnAdvertShowing -= Bind(this, &StoreVideoTile::AdvertShowingTriggered);
}

// ---- The wall of offers

void StoreCompleteOfferTile::Setup(OnProcess process, int index)
{
    StoreAdTile::Setup(std::move(process), index);
    Ads().LoadOfferWall(kLoading);
    UpdateOfferButton();
}

void StoreCompleteOfferTile::UpdateOfferButton() { EnableButton(Ads().isOfferLoaded()); }
void StoreCompleteOfferTile::TileClicked()
{
    Ads().ShowOfferWall(kPlace);
    StopMusic();
}

void StoreCompleteOfferTile::OnEnabled() { Ads().OnLoadStateChange += Bind(this, &StoreCompleteOfferTile::UpdateOfferButton); }
void StoreCompleteOfferTile::OnDisabled()
{
    if (LKAdsManager::HasInstance()) Ads().OnLoadStateChange -= Bind(this, &StoreCompleteOfferTile::UpdateOfferButton);
}
