// The boosts that act while the player draws, and those that a draw brings.

#include "app/assets/ZQXResourceManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/DelayedCalls.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/pull/SBGBoostInPullingEntry.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr float BOOST_TOP_ENTRY_RADIUS = 50, kMiddle = 350;
static constexpr int kFitIntoBar = 7;
static constexpr float kBetweenIcons = 0.2f, kBeforeBanner = 1, kUntilIcon = 0.6f, kShortestBanner = 1.5f; // seconds

Routine SBGPullRoomController::IE_InitBoostTopBar()
{
    List<std::string> boosts = m_pull.previousActivePersonalBoosts;
    boosts.AddAll(m_pull.sharedBoosts);
    for (const std::string& boost : boosts) {
        AddBoostToTopBar(boost, /*isOnInit=*/true);
        co_await Seconds(kBetweenIcons);
    }
}

void SBGPullRoomController::AddBoostToTopBar(const std::string& boostID, bool isOnInit)
{
    Switch(activeBoostsContainer, true);
    Instantiate(sbgBoostInPullingEntryPrefab, gridBoost)->Populate(boostID, isOnInit);
    const int icons = int(gridBoost->Children().size());
    boostScrollView->horizontal = icons > kFitIntoBar;
    Transform& grid = gridBoost->GetTransform();
    const Vector3 place = grid.GetLocalPosition();
    grid.SetLocalPosition({std::max(kMiddle - BOOST_TOP_ENTRY_RADIUS * float(icons), 0.0f), place.y, place.z});
}

Routine SBGPullRoomController::ShowWonBoost(std::string boostID)
{
    const Ptr<SBGBoostData> boost = SBGBoostDataManager::Instance().GetData(boostID);
    if (!boost) co_return;
    co_await Seconds(kBeforeBanner);
    ShowGetBoostAnim(boost);
    co_await Seconds(kUntilIcon);
    PlaySound(getBoostIconFlyInSFX);
    co_await Until([this] { return _justReceivedBoostID.empty(); });
}

void SBGPullRoomController::ShowGetBoostAnim(const Ptr<SBGBoostData>& boost)
{
    _specialBoostAnimLock = true;
    _justReceivedBoostID = boost->ID;
    Invoke(this, "UnlockSpecialBoostAnimLock", kShortestBanner);
    Switch(boostUIContainer, true);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(boost->Texture, boostIcon);
    Write(boostName, boost->Name());
    Write(boostDescription, boost->GetDesc());
    PlayTween(getBoostTweenController);
}

void SBGPullRoomController::OnClickContinueOnGetBoost()
{
    if (_specialBoostAnimLock || _justReceivedBoostID.empty()) return;
    Switch(boostUIContainer, false);
    if (getBoostTweenController) getBoostTweenController->StopAndReset();
    AddBoostToTopBar(std::exchange(_justReceivedBoostID, {}), /*isOnInit=*/false); // the reveal goes on
}
