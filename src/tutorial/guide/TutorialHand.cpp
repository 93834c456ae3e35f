#include "tutorial/guide/TutorialHand.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "core/OptionalFields.h"
#include "engine/input/PointerEvent.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tutorial/guide/GuideScreen.h"
#include "ui/PlaySound.h"

DESCRIBE(TutorialHand) { OPTIONAL_FIELDS(ACCELERATION, MAX_VELOCITY, FADE_SPEED, HandShowSoundOnce) }

void TutorialHand::OnCreated()
{
    m_image = GetComponentBelow<Image>(Inactive::Include);
    SetVisible(false);
}

void TutorialHand::Setup(const List<Ref<PZGameGridCellUI_R50>>& cells, bool onlyAllowTappingOnFirstGridCell)
{
    m_cells = cells;
    m_isOneWay = onlyAllowTappingOnFirstGridCell;
    m_direction = 1;
    Reset();
    PlaySound(HandShowSoundOnce);
}

void TutorialHand::SetVisible(bool visible)
{
    m_isWanted = visible;
    if (m_image && !visible) m_image->SetComponentEnabled(false);
}

void TutorialHand::Reset()
{
    m_next = m_direction > 0 ? 0 : m_cells.Count() - 1;
    if (IsOnWay()) m_place = PlaceOf(m_next);
    m_velocity = m_alpha = 0;
}

Vector2 TutorialHand::PlaceOf(int cell) const
{
    const Ref<PZGameGridCellUI_R50>& there = m_cells[size_t(cell)];
    const Ref<SceneObject> canvas = GetObject().GetParent();
    return there && canvas ? ToLocalPoint(*canvas, MiddleOnScreen(there->GetObject())) : m_place;
}

void TutorialHand::OnFrame()
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (!m_isWanted || !m_image || m_cells.empty()) return;
    if (!m_image->IsComponentEnabled()) {
        if (puzzle && puzzle->GetPuzzleState() != PuzzleState::Play) return;
        m_image->SetComponentEnabled(true);
    }
    const float passed = Clock::UnscaledDelta();
    const float wanted = IsOnWay() ? 1 : 0;
    if (m_alpha != wanted) {
        m_alpha = wanted > m_alpha ? std::min(1.0f, m_alpha + FADE_SPEED * passed) : std::max(0.0f, m_alpha - FADE_SPEED * passed);
    } else if (IsOnWay()) {
        m_velocity = std::min(MAX_VELOCITY, m_velocity + ACCELERATION * passed);
        const Vector2 way = PlaceOf(m_next) - m_place;
        const float length = way.Length(), step = m_velocity * passed;
        m_place = step >= length ? PlaceOf(m_next) : m_place + way * (step / length);
        if (step >= length) {
            if (const Ref<PZGameGridCellUI_R50>& cell = m_cells[size_t(m_next)]; cell && cell->block) cell->block->Bounce();
            m_next += m_direction;
        }
    } else {
        if (!m_isOneWay) m_direction = -m_direction;
        Reset();
    }
    m_image->SetAlpha(m_alpha);
    GetTransform().SetLocalPosition(m_place);
}
