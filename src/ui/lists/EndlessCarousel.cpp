#include "ui/lists/EndlessCarousel.h"

#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "ui/TemplateParts.h"

DESCRIBE(EndlessCarousel)
{
    FIELDS(OpponentMatchScroller, OpponentMatchParent)
    OPTIONAL_FIELDS(
        cellWidth, DotRoot, DotPrefab, MultipleOppDisplays, ScrollSnapCurve, ScrollAutoSpeed, ScrollSnapSpeed, ScrollGridVelocityThreshold)
    BUTTONS(OnClickOpponentScrollArrow)
}

void EndlessCarousel::SetTiles(const List<Ref<SceneObject>>& tiles)
{
    m_tiles = tiles;
    mCurOpponentIndex = 0;
    for (const Ref<SceneObject>& part : MultipleOppDisplays) Switch(part, tiles.size() > 1);
    Empty(DotRoot);
    for (size_t i = 0; DotPrefab && i < tiles.size() && tiles.size() > 1; ++i) Instantiate(DotPrefab, DotRoot);
    UpdateCurrent();
}

void EndlessCarousel::JumpTo(int index)
{
    Stop();
    OpponentMatchScroller->StopMovement();
    SetPlace(float(index));
}

// Dots follow the strip while it turns, and each tile takes the place that is nearest to the middle.
void EndlessCarousel::UpdateCurrent()
{
    if (m_tiles.empty()) return;
    const int count = m_tiles.Count();
    for (int i = 0; i < count; ++i) {
        const float cell = float(i) + float(count) * std::round((GetPlace() - float(i)) / float(count));
        m_tiles[size_t(i)]->GetTransform().SetLocalPosition({cell * cellWidth, 0, 0});
    }
    const int cell = GetNearestCell() % count;
    mCurOpponentIndex = cell < 0 ? cell + count : cell;
    for (int i = 0; DotRoot && i < DotRoot->ChildCount(); ++i)
        if (const Ref<Button> dot = DotRoot->GetChild(i).GetComponent<Button>()) dot->SetInteractable(i == mCurOpponentIndex); // lit
}

// ---- Turning

float EndlessCarousel::GetPlace() const { return -OpponentMatchParent->GetLocalPosition().x / cellWidth; }
int EndlessCarousel::GetNearestCell() const { return int(std::lround(GetPlace())); }

void EndlessCarousel::SetPlace(float cell)
{
    Vector3 place = OpponentMatchParent->GetLocalPosition();
    place.x = -cell * cellWidth;
    OpponentMatchParent->SetLocalPosition(place);
    UpdateCurrent();
}

void EndlessCarousel::Stop()
{
    mScrollRout.Stop();
    m_isTurning = false;
}

void EndlessCarousel::OnFrame()
{
    if (m_isTurning) UpdateCurrent();
}

Routine EndlessCarousel::BringToMiddle(int cell, float speed)
{
    OpponentMatchScroller->StopMovement();
    const float from = GetPlace();
    const float seconds = std::abs(float(cell) - from) * cellWidth / speed;
    for (float elapsed = 0; elapsed < seconds; elapsed += float(Clock::GameDelta())) {
        const float way = elapsed / seconds;
        SetPlace(Lerp(from, float(cell), ScrollSnapCurve.IsEmpty() ? way : ScrollSnapCurve.At(way)));
        co_await NextFrame();
    }
    OpponentMatchScroller->StopMovement();
    SetPlace(float(cell));
}

Routine EndlessCarousel::Settle(int cell, float speed)
{
    m_isTurning = true;
    co_await BringToMiddle(cell, speed);
    m_isTurning = false;
    onOpponentChanged();
}

void EndlessCarousel::OnClickOpponentScrollArrow(bool forward)
{
    if (!MayTurn() || m_isTurning || m_tiles.size() < 2) return;
    mScrollRout = StartRoutine(Settle(GetNearestCell() + (forward ? 1 : -1), ScrollAutoSpeed));
}

void EndlessCarousel::OnBeginDrag(PointerEvent&)
{
    if (!MayTurn()) return;
    mScrollRout.Stop();
    m_isTurning = true;
}

void EndlessCarousel::OnEndDrag(PointerEvent&)
{
    if (!MayTurn() || m_tiles.empty()) return;
    mScrollRout.Stop();
    mScrollRout = StartRoutine(SettleAfterSwipe());
}

// A fast swipe glides on, but no further than to the next one.
Routine EndlessCarousel::SettleAfterSwipe()
{
    const int before = GetNearestCell();
    while (std::abs(OpponentMatchScroller->GetVelocity().x) > ScrollGridVelocityThreshold && GetNearestCell() == before)
        co_await NextFrame();
    co_await Settle(GetNearestCell(), ScrollSnapSpeed);
}
