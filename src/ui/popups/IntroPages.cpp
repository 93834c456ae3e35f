#include "ui/popups/IntroPages.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "ui/lists/GlideTo.h"
#include "ui/popups/ReadingPause.h"
#include "ui/TemplateParts.h"

DESCRIBE(IntroPages)
{
    FIELDS(scrollView, listDots, letsGoButton, nextButton)
    BUTTONS(OnClickClose, OnClickLetsGo, OnClickNext)
}

void IntroPages::OnClickNext()
{
    ReadingPause::Begin(); // two quick taps turn one page
    GoToPage(std::min(m_page + 1, LastPage()));
}
void IntroPages::HandleOnEndDragContent() { GoToPage(PageAfterSwipe(*scrollView, m_page, listDots.Count())); }

void IntroPages::GoToPage(int page)
{
    constexpr float kSeconds = 0.5f;
    SetHighlightDot(page);
    m_move.Stop();
    m_move = StartRoutine(MoveScroll(scrollView->GetHorizontalPosition(), float(page) / float(LastPage()), kSeconds));
}

void IntroPages::SetHighlightDot(int page)
{
    m_page = page;
    for (int dot = 0; dot < listDots.Count(); dot++) Switch(listDots[size_t(dot)], dot == page);
    Switch(letsGoButton, page == LastPage());
    Switch(nextButton, page != LastPage());
}

Routine IntroPages::MoveScroll(float from, float to, float seconds) { co_await GlideTo(scrollView, from, to, seconds); }
