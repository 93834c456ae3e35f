#include "items/posters/MomentPosterSlideBarController.h"

#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "ui/SimpleGestureDetection.h"
#include "ui/TemplateParts.h"

#include <algorithm>

static constexpr int kMostDots = 8;
static constexpr float kTileScale = 0.4f;
static constexpr float kSwipeDistance = 200, kSwipeSeconds = 0.3f;
static constexpr float kLeft = -1;

DESCRIBE(MomentPosterSlideBarController)
{
    FIELDS(gestureDetection, tileAnchor, tileTemplate, dotContainer, dotTemplate, selectedDot)
    OPTIONAL_FIELDS(autoSwipeTime)
}

void MomentPosterSlideBarController::Popuplate(const List<Ptr<MomentPosterItem>>& posters, const Ptr<WrestlerItem>& superstar)
{
    Clear();
    m_posters = posters;
    m_superstar = superstar;
    GetObject().SetActive(!m_posters.empty());
    if (m_posters.empty()) return;

    m_tile = EngineExtensions::InstantiateAsChild(tileAnchor, tileTemplate)->GetComponent<MomentPosterTileScript_R57>();
    FillTile();
    if (m_posters.front()->ReadyToActive()) m_tile->UpdateActiveUI();
    m_tile->GetTransform().SetLocalScale({kTileScale, kTileScale, kTileScale});

    gestureDetection->OnSwipe = Bind(this, &MomentPosterSlideBarController::OnSwipe);
    gestureDetection->OnClick = Bind(this, &MomentPosterSlideBarController::OnClick);

    while (m_dots.Count() < std::min(kMostDots, m_posters.Count())) {
        m_dots.Add(EngineExtensions::InstantiateAsChild(dotContainer, dotTemplate));
        m_dots.back()->SetActive(true);
    }
    SetSelectedDot();
}

void MomentPosterSlideBarController::Clear()
{
    m_swipe.Stop();
    selectedDot->SetParent(&GetObject(), Keep::Local); // or it would go with the dot on which it sits
    Empty(dotContainer);
    Empty(tileAnchor);
    m_dots.clear();
    m_tile = nullptr;
    currentMomentPosterIndex = currentDotIndex = 0;
    timer = 0;
}

void MomentPosterSlideBarController::FillTile()
{
    m_tile->Populate(m_posters[size_t(currentMomentPosterIndex)], nullptr, MomentPosterTileMode::SSManageScreen, m_superstar);
}

void MomentPosterSlideBarController::OnFrame()
{
    timer += Clock::GameDelta();
    if (timer <= autoSwipeTime) return;
    timer = 0;
    if (!m_swipe) OnSwipe(kLeft);
}

void MomentPosterSlideBarController::OnSwipe(float direction)
{
    if (m_posters.Count() <= 1) return;
    const auto turn = [step = int(direction)](int& index, int count) { index = (index - step + count) % count; };
    turn(currentMomentPosterIndex, m_posters.Count());
    turn(currentDotIndex, m_dots.Count());

    m_swipe.Stop();
    m_swipe = Tween::LocalPosition(m_tile, {direction * kSwipeDistance, 0, 0}, kSwipeSeconds);
    m_swipe.Only(Axis::X).OnEnd(Bind(this, &MomentPosterSlideBarController::ShowNextMomentPoster));
    SetSelectedDot();
}

void MomentPosterSlideBarController::ShowNextMomentPoster()
{
    if (!m_tile) return;
    timer = 0;
    m_swipe.Stop();
    m_tile->GetTransform().SetLocalPosition({});
    FillTile();
    m_tile->UpdateActiveUI();
}

void MomentPosterSlideBarController::SetSelectedDot()
{
    if (m_dots.empty()) return;
    selectedDot->SetParent(m_dots[size_t(currentDotIndex)], Keep::Local);
    selectedDot->GetTransform().SetLocalPosition({});
}

void MomentPosterSlideBarController::OnClick()
{
    if (m_tile) m_tile->OnClickItem();
}
