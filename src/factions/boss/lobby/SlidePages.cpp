#include "factions/boss/lobby/SlidePages.h"

#include "ui/TemplateParts.h"

DESCRIBE(SlidePages)
{
    FIELDS(pages, marks)
    BUTTONS(OnClickNext)
}

void SlidePages::ShowPage(int page)
{
    m_page = (page + pages.Count()) % pages.Count();
    for (int i = 0; i < pages.Count(); ++i) {
        Switch(pages[size_t(i)], i == m_page);
        Switch(marks[size_t(i)], i == m_page);
    }
}

void SlidePages::OnEndDrag(PointerEvent& event)
{
    constexpr float kSwipe = 30; // pixels; less is a finger that trembles
    const Vector2 way = event.position - event.pressPosition;
    if (std::abs(way.x) > std::max(kSwipe, std::abs(way.y))) ShowPage(m_page + (way.x < 0 ? 1 : -1));
}
