// MainMenuController: the carousel that advertises events.
#include "app/home/MainMenuController.h"

#include "analytics/LKAdsManager.h"
#include "app/home/LimitedTimeEventItem.h"
#include "app/home/LiveEventAdvertisementTileScript.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/hubs/EventCarouselData.h"
#include "gacha/GrabBagManager.h"
#include "store/screen/StoreMain.h"
#include "ui/lists/ScrollLoopController.h"

static constexpr float kCycle = 9; // s between two tiles

// ---- Tiles and dots

float MainMenuController::GetAdPosition(int index) const
{
    const float width = ScrollLoopHandler->CellSize.x, space = ScrollLoopHandler->Spacing.x;
    return -float(index) * (width + space) - width / 2;
}

void MainMenuController::RefreshEventCarouselPosition(const List<Ref<SceneObject>>& tiles)
{
    if (!ScrollLoopHandler) return;
    for (int i = 0; i < tiles.Count(); ++i) {
        Transform& place = tiles[size_t(i)]->GetTransform();
        Vector3 position = place.GetLocalPosition();
        position.x = CarouselCellSize.x / 2 + float(i) * (CarouselCellSize.x + CarouselSpacing.x);
        place.SetLocalPosition(position);
    }
    ScrollLoopHandler->CellSize = CarouselCellSize;
    ScrollLoopHandler->Spacing = CarouselSpacing;
    ScrollLoopHandler->Objs = tiles;
    ScrollLoopHandler->Init();
    if (tiles.Count() > 1) StartAutoScroll(kCycle);
    else StopScrollCoroutine();
    mAdvertisementPopulated = true;
    PopulateAdDots();
}

void MainMenuController::PopulateAdDots()
{
    if (!DotRoot || !DotTemplateObject) return;
    while (DotRoot->ChildCount() < mAdTileObjects.Count()) Instantiate(DotTemplateObject, DotRoot);
    mDotList.clear();
    for (int i = 0; i < DotRoot->ChildCount(); ++i) {
        SceneObject& dot = DotRoot->GetChild(i);
        dot.SetActive(i < mAdTileObjects.Count());
        mDotList.Add(dot.GetComponent<Button>());
    }
}

void MainMenuController::UpdateDots()
{
    for (int i = 0; i < mDotList.Count(); ++i)
        if (const Ref<Button>& dot = mDotList[size_t(i)]) dot->SetInteractable(i != ScrollLoopHandler->CurrentIndex);
}

void MainMenuController::RefreshEventAdvertisement()
{
    if (!mAdvertisementNodeRoot || (mEventList.empty() && mAdTileObjects.empty())) return;
    EngineExtensions::DestroyAllChildren(*mAdvertisementNodeRoot);
    mAdTileObjects.clear();
    Populate(mEventList);
    if (mEventList.Count() == 2) Populate(mEventList); // twice each, or the strip could not go round
    if (mScrollRect) mScrollRect->SetComponentEnabled(mEventList.Count() != 1);
}

void MainMenuController::Populate(const List<Ptr<LimitedTimeEventItem>>& events)
{
    List<Ptr<LimitedTimeEventItem>> shown;
    mAdvertEventList.clear();
    for (const Ptr<LimitedTimeEventItem>& event : events) {
        if (const Ref<SceneObject> tile = event->SpawnAdvertisementTile(mAdvertisementNodeRoot)) {
            mAdTileObjects.Add(tile);
            shown.Add(event);
        }
        if (event->isAdvert) mAdvertEventList.Add(event);
    }
    mEventList = shown;
    RefreshEventCarouselPosition(mAdTileObjects);
}

void MainMenuController::RemoveEventAdvertisement(const std::string& id)
{
    const int found = mEventList.FindIndex(
        [&](const Ptr<LimitedTimeEventItem>& event) { return event->EventCarousel && event->EventCarousel->ID == id; });
    if (found < 0) return;
    mEventList.RemoveAt(size_t(found));
    RefreshEventAdvertisement();
}

void MainMenuController::CheckEventAvailability()
{
    if (StoreMain::HasInstance() && StoreMain::Instance()->IsStoreMenuActive()) return;
    List<Ref<SceneObject>> gone;
    bool reloadsAdverts = false;
    for (const Ref<SceneObject>& tile : mAdTileObjects) {
        const Ref<LiveEventAdvertisementTileScript> script = tile ? tile->GetComponent<LiveEventAdvertisementTileScript>() : nullptr;
        if (!script) continue;
        const bool isOver = !script->IsEventActive(), isAdvertOver = script->IsAdvert() && !script->IsAdvertActive();
        if (!isOver && !isAdvertOver) continue;
        script->StopRoutines();
        gone.Add(tile);
        reloadsAdverts |= isAdvertOver;
        if (isOver && script->mEvent->sbgDataRes) mEventList.Remove(script->mEvent);
    }
    if (!gone.empty()) {
        for (const Ref<SceneObject>& tile : gone) {
            mAdTileObjects.Remove(tile);
            DestroySoon(tile);
        }
        StopScrollCoroutine();
        if (mAdTileObjects.Count() > 1) {
            mCurrentAd = 0;
            StartAutoScroll(kCycle);
        }
        PopulateAdDots();
        UpdateDots();
        RefreshEventCarouselPosition(mAdTileObjects);
    }
    if (reloadsAdverts) StartAdvertLoadRetryCoroutine(nullptr);
}

// ---- Movement

void MainMenuController::StartAutoScroll(float wait) { Restart(mAutoScroll, AdScrollSequence(wait)); }
void MainMenuController::RestartScrollCoroutine()
{
    if (!mAdTileObjects.empty()) StartAutoScroll(kCycle);
}

void MainMenuController::StopScrollCoroutine()
{
    mAutoScroll.Stop();
    mAutoScroll = nullptr;
}

void MainMenuController::OnEndDrag()
{
    if (!mAdTileObjects.empty()) Restart(mAutoScroll, AdRecoverySequence());
}

Routine MainMenuController::SlideStrip(float from, float to)
{
    auto place = [this](float x) {
        Vector3 position = mScrollRectTransform->GetLocalPosition();
        position.x = x;
        mScrollRectTransform->SetLocalPosition(position);
    };
    for (float time = 0; time < mAdScrollSec; time += Clock::GameDelta()) {
        place(from + (to - from) * std::sin(time / mAdScrollSec * kPi / 2));
        co_await NextFrame();
    }
    place(to);
}

Routine MainMenuController::AdScrollSequence(float wait)
{
    for (;; wait = kCycle) {
        for (elapsedTime = 0; elapsedTime < wait; elapsedTime += Clock::GameDelta()) co_await NextFrame();
        elapsedTime = wait;
        const float start = GetAdPosition(mCurrentAd);
        co_await SlideStrip(start, start - CarouselCellSize.x - CarouselSpacing.x);
        ++mCurrentAd;
        mCurrentAd = ScrollLoopHandler->ResetPosition();
        UpdateDots();
    }
}

Routine MainMenuController::AdRecoverySequence()
{
    while (mScrollRect->GetVelocity().Length() > mAdRecoveryMinVelocity) co_await NextFrame();
    mScrollRect->SetVelocity({});
    const int index = ScrollLoopHandler->GetCurrentIndex();
    co_await SlideStrip(mScrollRectTransform->GetLocalPosition().x, GetAdPosition(index));
    mCurrentAd = ScrollLoopHandler->ResetPosition();
    UpdateDots();
    co_await AdScrollSequence(kCycle - elapsedTime); // when the interrupted wait would have ended
}

// ---- Rewarded videos and bags that tiles show

void MainMenuController::StartAdvertLoadRetryCoroutine(Callback<>)
{
    if (!mAdvertRetry) mAdvertRetry = StartRoutine(RetryAdvert());
}

Routine MainMenuController::RetryAdvert()
{
    LKAdsManager& ads = *LKAdsManager::Instance();
    while (!ads.isVideoLoaded()) {
        co_await Seconds(5);
        if (!ads.isVideoLoading()) ads.LoadRewardedVideo(LKAdsPlacementType::Carousel, "ads_init");
    }
    LoadRewardedVideoDoneForEventCarousel();
}

void MainMenuController::LoadRewardedVideoDoneForEventCarousel()
{
    if (mAdvertEventList.empty()) return;
    for (const Ptr<LimitedTimeEventItem>& event : mAdvertEventList)
        if (const Ref<SceneObject> tile = event->SpawnAdvertisementTile(mAdvertisementNodeRoot)) mAdTileObjects.Add(tile);
    RefreshEventCarouselPosition(mAdTileObjects);
}

bool MainMenuController::CheckEventCarouselLoadingStates()
{
    if (mEventCarouselGrabBagState == EventCarouselLoadState::Uninitialized && !PlayerInfoScript::State().IsLoadingFFHome) {
        mEventCarouselGrabBagState = EventCarouselLoadState::Loading;
        GrabBagManager::Instance()->RequestPurchasableBags(
            GrabBagManager::RequestBagsFilter::Currency, Bind(this, &MainMenuController::OnGrabBagsLoaded));
    }
    return mEventCarouselGrabBagState == EventCarouselLoadState::Loaded;
}

void MainMenuController::OnGrabBagsLoaded(bool) { mEventCarouselGrabBagState = EventCarouselLoadState::Loaded; }

void MainMenuController::ResetAdvertisementPopulated()
{
    mAdvertisementPopulated = false;
    mEventCarouselGrabBagState = EventCarouselLoadState::Uninitialized;
}
