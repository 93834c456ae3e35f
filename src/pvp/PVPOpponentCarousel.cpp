#include "pvp/PVPOpponentCarousel.h"

#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "pvp/LKOpponentData.h"
#include "pvp/PVPOpponentMatchTileScript.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

static constexpr float kCellWidth = 578;

DESCRIBE(PVPOpponentCarousel)
{
    FIELDS(OpponentMatchScroller, OpponentMatchParent, OpponentMatchPrefab)
    OPTIONAL_FIELDS(DotRoot, DotPrefab, OpponentNumLabel, MultipleOppDisplays, ScrollSnapCurve, ScrollAutoSpeed, ScrollSnapSpeed,
        ScrollAutoStartDelay, ScrollAutoPauseDelay, ScrollGridVelocityThreshold)
    BUTTONS(OnClickOpponentScrollArrow)
}

// ---- Who stands there

void PVPOpponentCarousel::PopulateOpponentsData(const List<Ptr<LKOpponentData>>& opponents)
{
    ShowTiles(opponents);
    OpponentMatchScroller->SetComponentEnabled(true);
    ScrollAuto();
}

void PVPOpponentCarousel::PopulateLockedOpponent(const Ptr<LKOpponentData>& opponent)
{
    Stop();
    ShowTiles({opponent});
    OpponentMatchScroller->StopMovement();
    OpponentMatchScroller->SetComponentEnabled(false);
    SetPlace(0);
    onOpponentChanged();
}

void PVPOpponentCarousel::ShowTiles(const List<Ptr<LKOpponentData>>& opponents)
{
    mOpponentCount = opponents.Count();
    mCurOpponentIndex = 0;
    for (int i = 0; i < std::max(mOpponentCount, mOpponents.Count()); ++i) {
        if (i == mOpponents.Count())
            mOpponents.Add(Instantiate(OpponentMatchPrefab, &OpponentMatchParent->GetObject())->GetComponent<PVPOpponentMatchTileScript>());
        const Ref<PVPOpponentMatchTileScript>& tile = mOpponents[size_t(i)];
        Switch(tile, i < mOpponentCount);
        if (i >= mOpponentCount) continue;
        tile->onClickTalent = onClickTalent;
        tile->Populate(opponents[size_t(i)]);
    }
    for (const Ref<SceneObject>& part : MultipleOppDisplays) Switch(part, mOpponentCount > 1);
    Empty(DotRoot);
    for (int i = 0; DotPrefab && i < mOpponentCount && mOpponentCount > 1; ++i) Instantiate(DotPrefab, DotRoot);
    UpdateCurrent();
}

Ref<PVPOpponentMatchTileScript> PVPOpponentCarousel::Current() const
{
    return mCurOpponentIndex < mOpponentCount ? mOpponents[size_t(mCurOpponentIndex)] : nullptr;
}

// Dots and number follow the strip while it turns, and each tile takes the place that is nearest to the middle.
void PVPOpponentCarousel::UpdateCurrent()
{
    if (mOpponentCount == 0) return;
    const float count = float(mOpponentCount);
    for (int i = 0; i < mOpponentCount; ++i) {
        const float cell = float(i) + count * std::round((GetPlace() - float(i)) / count);
        mOpponents[size_t(i)]->GetTransform().SetLocalPosition({cell * kCellWidth, 0, 0});
    }
    const int cell = GetNearestCell() % mOpponentCount;
    mCurOpponentIndex = cell < 0 ? cell + mOpponentCount : cell;
    Write(OpponentNumLabel,
        ZQXLocalization::Get("!!OPPOSITION") + " " + std::to_string(mCurOpponentIndex + 1) + "/" + std::to_string(mOpponentCount));
    for (int i = 0; DotRoot && i < DotRoot->ChildCount(); ++i)
        if (const Ref<Button> dot = DotRoot->GetChild(i).GetComponent<Button>()) dot->SetInteractable(i == mCurOpponentIndex); // lit
}

// ---- Turning

float PVPOpponentCarousel::GetPlace() const { return -OpponentMatchParent->GetLocalPosition().x / kCellWidth; }
int PVPOpponentCarousel::GetNearestCell() const { return int(std::lround(GetPlace())); }

void PVPOpponentCarousel::SetPlace(float cell)
{
    Vector3 place = OpponentMatchParent->GetLocalPosition();
    place.x = -cell * kCellWidth;
    OpponentMatchParent->SetLocalPosition(place);
    UpdateCurrent();
}

void PVPOpponentCarousel::Stop()
{
    mScrollRout.Stop();
    mIsAutoEnabled = m_isTurning = false;
}

void PVPOpponentCarousel::OnFrame()
{
    if (m_isTurning) UpdateCurrent();
}

Routine PVPOpponentCarousel::BringToMiddle(int cell, float speed)
{
    OpponentMatchScroller->StopMovement();
    const float from = GetPlace();
    const float seconds = std::abs(float(cell) - from) * kCellWidth / speed;
    for (float elapsed = 0; elapsed < seconds; elapsed += float(Clock::GameDelta())) {
        const float way = elapsed / seconds;
        SetPlace(Lerp(from, float(cell), ScrollSnapCurve.IsEmpty() ? way : ScrollSnapCurve.At(way)));
        co_await NextFrame();
    }
    OpponentMatchScroller->StopMovement();
    SetPlace(float(cell));
}

void PVPOpponentCarousel::ScrollAuto()
{
    Stop();
    if (mOpponentCount == 0) return;
    mIsAutoEnabled = true;
    OpponentMatchScroller->StopMovement();
    OpponentMatchScroller->SetComponentEnabled(false);
    SetPlace(float(mOpponentCount));
    mScrollRout = StartRoutine(Present());
}

Routine PVPOpponentCarousel::Present()
{
    co_await Seconds(ScrollAutoStartDelay);
    for (int cell = mOpponentCount - 1; cell >= 0; --cell) {
        co_await BringToMiddle(cell, ScrollAutoSpeed);
        PlaySound("Sounds/Whoosh");
        co_await Seconds(ScrollAutoPauseDelay);
    }
    OpponentMatchScroller->SetComponentEnabled(true);
    mIsAutoEnabled = false;
    onOpponentChanged();
}

Routine PVPOpponentCarousel::Settle(int cell, float speed)
{
    m_isTurning = true;
    co_await BringToMiddle(cell, speed);
    m_isTurning = false;
    onOpponentChanged();
}

void PVPOpponentCarousel::OnClickOpponentScrollArrow(bool forward)
{
    if (mIsAutoEnabled || m_isTurning || mOpponentCount < 2) return;
    mScrollRout = StartRoutine(Settle(GetNearestCell() + (forward ? 1 : -1), ScrollAutoSpeed));
}

void PVPOpponentCarousel::OnBeginDrag(PointerEvent&)
{
    if (mIsAutoEnabled) return;
    mScrollRout.Stop();
    m_isTurning = true;
}

void PVPOpponentCarousel::OnEndDrag(PointerEvent&)
{
    if (mIsAutoEnabled || mOpponentCount == 0) return;
    mScrollRout.Stop();
    mScrollRout = StartRoutine(SettleAfterSwipe());
}

// A fast swipe glides on, but no further than to the next opponent.
Routine PVPOpponentCarousel::SettleAfterSwipe()
{
    const int before = GetNearestCell();
    while (std::abs(OpponentMatchScroller->GetVelocity().x) > ScrollGridVelocityThreshold && GetNearestCell() == before)
        co_await NextFrame();
    co_await Settle(GetNearestCell(), ScrollSnapSpeed);
}
