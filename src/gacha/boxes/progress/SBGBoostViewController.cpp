#include "gacha/boxes/progress/SBGBoostViewController.h"

#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGBoostActive.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

static constexpr double COUNTER_INTERVAL = 1; // seconds

DESCRIBE(SBGBoostViewController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_boost_view");
    FIELDS(boostSectionPrefab, boostEntryGridPrefab, scrollviewContent)
    OPTIONAL_FIELDS(boostList, nothingToShow)
}
DESCRIBE(SBGBoostSummaryController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_boost_summary");
    BUTTONS(OnClickOK, OnClickClose)
}
DESCRIBE(SBGBoostSection)
{
    FIELDS(sectionTitle, toolTipTarget)
    OPTIONAL_FIELDS(btnClickAudioSource)
    BUTTONS(OnClickInfoButton)
}
DESCRIBE(SBGBoostEntryGrid) { FIELDS(boostEntryPrefab, contentParent, HEIGHT_PER_ENTRY) }
DESCRIBE(SBGBoostEntry)
{
    FIELDS(boostBackground, boostIcon, boostDescription, boostTimer, boostValue, timerContainer, clockIcon, bonusFrame)
    FIELDS(activeColorBG, activeColorSharedBG)
    OPTIONAL_FIELDS(activeColorHighlight, activeColorSharedHighlight, boostBackgroundTopHighlight, boostBackgroundBottomHighlight)
}

// ---- The screens

Routine SBGBoostViewController::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(scrollviewContent);
    AddSection(/*isShared=*/false);
    AddSection(/*isShared=*/true);
    const auto lasts = [](const Ptr<SBGBoostActive>& boost) { return !boost->IsOver(); };
    const SBGEventDetailsDataResponse& box = *SBGManager::Instance()->selectedSBGEvent;
    const bool isBoosted = box.PersonalBoosts.Any(lasts) || box.SharedBoosts.Any(lasts);
    Switch(nothingToShow, !isBoosted);
    Switch(boostList, isBoosted);
    co_await UIScreen::PushRoutine(info);
}

void SBGBoostViewController::AddSection(bool isShared)
{
    Instantiate(boostSectionPrefab, scrollviewContent)
        ->Populate(ZQXLocalization::Get(isShared ? "!!R32_SBG_SHARED_BOOST" : "!!R32_SBG_PERSONAL_BOOST"), isShared);
    Instantiate(boostEntryGridPrefab, scrollviewContent)->Populate(!isShared);
}

Routine SBGBoostSummaryController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (const Ref<SBGPullRoomController> room = FindOnStack<SBGPullRoomController>()) room->EnableCameraAndCanvas(false);
    co_await SBGBoostViewController::PushRoutine(info);
}

// ---- A section

void SBGBoostSection::Populate(const std::string& title, bool isShared)
{
    Write(sectionTitle, title);
    _cachedIsSharedBoost = isShared;
}

void SBGBoostSection::OnClickInfoButton()
{
    PlaySound(btnClickAudioSource);
    const Ref<UIToolTipController> bubble = UIToolTipController::Instance();
    if (!bubble) return;
    bubble->Show(toolTipTarget, {.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 300},
        ZQXLocalization::Get(_cachedIsSharedBoost ? "!!R32_SBG_SHARED_BOOST_DETAILS" : "!!R32_SBG_PERSONAL_BOOST_DETAILS"));
    StartRoutine(PlaceBubble());
}

Routine SBGBoostSection::PlaceBubble()
{
    co_await EndOfFrame();
    co_await EndOfFrame();
    if (const Ref<UIToolTipController> bubble = UIToolTipController::Instance()) bubble->SetBodyPosManually({10, -28, 0});
}

// ---- Its cards

const List<Ptr<SBGBoostActive>>& SBGBoostEntryGrid::Boosts() const
{
    const SBGEventDetailsDataResponse& box = *SBGManager::Instance()->selectedSBGEvent;
    return _cachedIsPersonalBoost ? box.PersonalBoosts : box.SharedBoosts;
}
List<int>& SBGBoostEntryGrid::OutOfTime() const
{
    SBGEventDetailsDataResponse& box = *SBGManager::Instance()->selectedSBGEvent;
    return _cachedIsPersonalBoost ? box.personalBoostsOutOfTime : box.sharedBoostsOutOfTime;
}

void SBGBoostEntryGrid::Populate(bool isPersonal)
{
    _cachedIsPersonalBoost = isPersonal;
    Empty(contentParent);
    const List<Ptr<SBGBoostActive>> boosts = Boosts();
    for (int i = 0; i < boosts.Count(); i++)
        if (!OutOfTime().Contains(i)) Instantiate(boostEntryPrefab, contentParent)->Populate(i, isPersonal, boosts[size_t(i)], this);
    ResetGridHeight();
}

void SBGBoostEntryGrid::MarkOutOfTime(int boostIndex)
{
    if (!OutOfTime().Contains(boostIndex)) OutOfTime().Add(boostIndex);
    ResetGridHeight();
}

void SBGBoostEntryGrid::ResetGridHeight()
{
    if (const Ref<LayoutElement> element = GetComponent<LayoutElement>())
        element->SetMinHeight(float(Boosts().Count() - OutOfTime().Count()) * HEIGHT_PER_ENTRY);
    if (const Ref<SceneObject> parent = GetObject().GetParent()) Layout::Rebuild(*parent);
}

// ---- A card

void SBGBoostEntry::Populate(int index, bool isPersonal, const Ptr<SBGBoostActive>& boost, const Ref<SBGBoostEntryGrid>& grid)
{
    cachedBoost = boost;
    boostIndex = index;
    cacheGrid = grid;
    const SBGBoostData& row = *boost->boostData;
    Write(boostDescription, row.GetDesc());
    row.LoadBoostIcon(boostIcon, boostValue);
    if (boost->IsOver()) return Leave();
    Switch(clockIcon, row.DurationType != SBGBoostData::BoostDurationType::Pull);
    Switch(timerContainer, true);
    Switch(bonusFrame, boost->timeBonus > 0);
    boostBackground->SetColor(isPersonal ? activeColorBG : activeColorSharedBG);
    for (const Ref<Image>& edge : {boostBackgroundTopHighlight, boostBackgroundBottomHighlight})
        if (edge) edge->SetColor(isPersonal ? activeColorHighlight : activeColorSharedHighlight);
    timeCounter = COUNTER_INTERVAL;
}

void SBGBoostEntry::OnFrame()
{
    timeCounter += Clock::GameDelta();
    if (timeCounter <= COUNTER_INTERVAL || !cachedBoost) return;
    timeCounter = 0;
    Write(boostTimer, cachedBoost->GetBoostLeft());
    if (!cachedBoost->isActive) Leave();
}

void SBGBoostEntry::Leave()
{
    cachedBoost = nullptr;
    cacheGrid->MarkOutOfTime(boostIndex);
    DestroySoon(GetObject());
}
