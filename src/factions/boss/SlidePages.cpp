#include "factions/boss/SlidePages.h"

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
    const float way = event.position.x - event.pressPosition.x;
    if (std::abs(way) > kSwipe) ShowPage(m_page + (way < 0 ? 1 : -1));
}
